/*
 * Finds the concrete subclasses of znWebPacket by reflection and tests them all alike, so a new
 * request is covered without a new test. One test checks how a request is wired: its path, its
 * handler and an answer that survives JSON. The other calls the handlers directly with records
 * that Make fills with bad numbers, and compares the saved documents before and after.
 */
using System.Collections;
using System.Reflection;
using Xunit.Abstractions;

namespace Wardens.Game.Tests;

public sealed class PacketTests(ITestOutputHelper output) : FolderTest
{
    /// <summary>Keys that no player owns, and numbers that break sums.</summary>
    static readonly int[] InvalidNumbers = [-1, int.MinValue, int.MaxValue, 987_654_321];

    /// <summary>
    /// Sorted by ordinal name, so that the order is the same on each machine. Every request needs a
    /// constructor without parameters.
    /// </summary>
    static IEnumerable<znWebPacket> Requests => typeof(znWebPacket).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(znWebPacket)) && !type.IsAbstract)
        .OrderBy(type => type.Name, StringComparer.Ordinal).Select(type => (znWebPacket)Activator.CreateInstance(type)!);

    [Fact]
    public void Each_request_has_a_path_a_handler_of_its_own_and_an_answer_that_can_be_sent()
    {
        var handlers = new HashSet<string>();
        foreach (var request in Requests)
        {
            var (type, handler) = (request.GetType(), request.GetHandler(Server)?.Method);
            var answer = type.GetNestedType("ResponseData");
            output.WriteLine($"{type.Name,-40} {request.GetURL(),-32} {handler?.Name ?? "-",-32} ({Fields(type.GetNestedType("RequestData"))}) -> ({Fields(answer)})");
            Assert.StartsWith("/", request.GetURL());
            // The text of a method holds its name and parameter types, so overloads count as
            // different handlers. A request without a handler is allowed.
            Assert.True(handler is null || handlers.Add(handler.ToString()!), $"{type.Name}: another request reaches {handler} too");
            if (answer is null) continue;
            Assert.NotNull(type.GetMethod("Response", [answer]));
            var json = SavedJson.Write(Activator.CreateInstance(answer)!);
            // Compares the JSON texts, so answers need no equality of their own: a field that is
            // lost or altered on reading shows up here.
            Assert.Equal(json, SavedJson.Write(SavedJson.Read(json, answer)));
        }

        static string Fields(Type? record) => string.Join(", ", record?.GetFields().Where(field => field.DeclaringType == record).Select(field => field.Name) ?? []);
    }

    [Fact]
    public void Requests_with_invalid_numbers_change_nothing()
    {
        using var game = new TestGame(Folder).Started().SignedIn();
        // Gives the player some of each kind of reward first, so that a bad request has something
        // to spend or spoil.
        Server.ProcessRewards([.. from kind in Enum.GetValues<znRewardType>() select new znRewardInfoParam { pType = kind, pValue = 1, pCount = 5 }]);
        foreach (var request in Requests)
        {
            var handler = request.GetHandler(Server);
            // A record that has only flags cannot hold an invalid number.
            if (handler?.Method.GetParameters() is not [{ ParameterType: var type }]
                || type.GetFields().All(field => field.DeclaringType != type || field.FieldType == typeof(bool))) continue;
            // Taken anew for each request, so that a failure names the one that caused it.
            var before = PlayerGame.Documents;
            // Twelve calls for each handler. Length 0 tests empty lists, and length 3 tests
            // duplicates, since all entries get the same number.
            foreach (var number in InvalidNumbers)
                foreach (var length in (int[])[0, 1, 3]) handler.DynamicInvoke(Make(type, number, length));
            Assert.True(before == PlayerGame.Documents, $"{type.DeclaringType!.Name} changes documents");
        }
    }

    /// <summary>Fills all fields of a record with one number, and its lists with that many entries.</summary>
    static object? Make(Type type, int number, int length)
    {
        if (type.IsSubclassOf(typeof(znDataInfoBase))) return null;
        // Longer than anything that the player may write.
        if (type == typeof(string)) return $"{number}{new string('x', 99)}";
        if (type == typeof(bool)) return number > 0;
        if (type.IsEnum) return Enum.ToObject(type, number);
        // A ulong cannot take a negative number, and Math.Abs throws for int.MinValue unless it is
        // widened to long first.
        if (type.IsPrimitive) return type == typeof(ulong) ? (ulong)Math.Abs((long)number) : Convert.ChangeType(number, type);
        // Works down through nested records and lists, so a record type must not contain itself,
        // or this would not end.
        var made = Activator.CreateInstance(type)!;
        if (made is IList list)
            for (var i = 0; i < length; i++) list.Add(Make(type.GetGenericArguments()[0], number, length));
        else
            foreach (var field in type.GetFields(BindingFlags.Public | BindingFlags.Instance)) field.SetValue(made, Make(field.FieldType, number, length));
        return made;
    }
}
