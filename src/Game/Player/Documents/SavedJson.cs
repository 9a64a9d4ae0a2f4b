using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Wardens.Game;

/// <summary>
/// The JSON of saved records: their public fields, those of base classes first.
/// Missing members keep the constructor's value, numbers and flags may be given as texts, and members that this version does not know are kept and written again.
/// </summary>
public static class SavedJson
{
    static readonly ConditionalWeakTable<object, Dictionary<string, JsonElement>> Unknown = [];

    static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { Shape } },
    };

    static readonly JsonSerializerOptions Forgiving = new(Options)
    {
        NumberHandling = JsonNumberHandling.AllowReadingFromString,
        Converters = { new FlagConverter(), new JsonStringEnumConverter() },
    };

    /// <exception cref="JsonException">The text is no such record.</exception>
    public static object Read(string json, Type type)
    {
        json = WithoutNulls(json);
        try
        {
            return JsonSerializer.Deserialize(json, type, Options)!;
        }
        catch (JsonException)
        {
            return JsonSerializer.Deserialize(json, type, Forgiving)!;
        }
    }

    /// <inheritdoc cref="Read(string, Type)"/>
    public static T Read<T>(string json) where T : class => (T)Read(json, typeof(T));

    public static string Write(object value) => JsonSerializer.Serialize(value, value.GetType(), Options);

    static void Shape(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object) return;
        for (var i = type.Properties.Count - 1; i >= 0; i--)
        {
            if (type.Properties[i].AttributeProvider is FieldInfo field) type.Properties[i].Order = Depth(field.DeclaringType);
            else type.Properties.RemoveAt(i);
        }
        if (type.Type.IsValueType) return;
        var others = type.CreateJsonPropertyInfo(typeof(Dictionary<string, JsonElement>), "");
        others.IsExtensionData = true;
        others.Get = record => Unknown.TryGetValue(record, out var members) ? members : null;
        others.Set = (record, members) => Unknown.AddOrUpdate(record, (Dictionary<string, JsonElement>)members!);
        type.Properties.Add(others);
    }

    static int Depth(Type? type) => type is null ? 0 : Depth(type.BaseType) + 1;

    /// <summary>Removes null members and elements, so that they count as missing. The game never writes any, but databases fill gaps in lists with them.</summary>
    static string WithoutNulls(string json)
    {
        if (!json.Contains("null", StringComparison.Ordinal)) return json;
        var node = JsonNode.Parse(json);
        Clean(node);
        return node?.ToJsonString() ?? throw new JsonException("nothing is there");

        static void Clean(JsonNode? node)
        {
            if (node is JsonArray items) items.RemoveAll(item => item is null);
            if (node is JsonObject members)
                foreach (var name in members.Where(member => member.Value is null).Select(member => member.Key).ToList()) members.Remove(name);
            foreach (var child in node is JsonArray list ? list : (node as JsonObject)?.Select(member => member.Value) ?? []) Clean(child);
        }
    }

    sealed class FlagConverter : JsonConverter<bool>
    {
        public override bool Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.TokenType == JsonTokenType.String && bool.TryParse(reader.GetString(), out var flag) ? flag : reader.GetBoolean();

        public override void Write(Utf8JsonWriter writer, bool value, JsonSerializerOptions options) => writer.WriteBooleanValue(value);
    }
}
