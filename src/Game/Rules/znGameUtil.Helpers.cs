using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Wardens.Game;

/// <summary>The layers of the world, by which it is searched; nodes bear their names.</summary>
public enum znLayerType { Ground, Character, BossSequencer, Wall, Player, UI, Count }

public static partial class znGameUtil
{
    /// <summary>True when both have a bit in common.</summary>
    public static bool IsValue(ulong data, ulong check) => (data & check) != 0;

    /// <summary>True when no bit of the second is missing in the first.</summary>
    public static bool IsValueAll(ulong data, ulong check) => (check & ~data) == 0;

    /// <summary>As <see cref="IsValue"/>, for a value of an enumeration.</summary>
    public static bool IsAttr<T>(ulong attr, T compare) where T : struct, Enum =>
        IsValue(attr, Unsafe.SizeOf<T>() == sizeof(ulong) ? Unsafe.BitCast<T, ulong>(compare) : Unsafe.BitCast<T, uint>(compare));

    /// <summary>Reads the name of a value, or its number.</summary>
    public static bool GetEnum<T>(string text, out T value, bool isErrorLog = true) where T : struct, Enum
    {
        if (Cells.TryEnum(text, out value)) return true;
        if (isErrorLog) Log.Error($"Enum Parsing Failed!! {text} ");
        return false;
    }

    public static void Shuffle<T>(List<T> list) => DataHost.Now.Random.Shuffle(CollectionsMarshal.AsSpan(list));

    /// <summary>A random whole number from min to below max; min when there is none between them.</summary>
    public static int IntRandom(int min, int max) => min < max ? DataHost.Now.Random.Next(min, max) : min;

    /// <summary>Appends whole numbers separated by commas, up to the first item that is none; then false.</summary>
    public static bool ParsingIntList(string text, List<int> list) => Cells.IntList(text.Trim(), list);

    public static void ParsingString(string text, List<string> list) => list.AddRange(text.Trim().Split(','));

    public static string ExtractHexDigits(string text) => string.Concat(text.Where(char.IsAsciiHexDigit));

    /// <summary>The colour of a text like #029502; white for any other.</summary>
    public static Color GetColotByString(string text) =>
        ExtractHexDigits(text) is { Length: 6 } digits && Convert.FromHexString(digits) is [var red, var green, var blue]
            ? new(red, green, blue) : Color.White;

    /// <summary>Writes a colour, whose parts go from 0 to 1, in six digits.</summary>
    public static string GetStringByColor(float r, float g, float b) => $"{(int)(r * 255):X2}{(int)(g * 255):X2}{(int)(b * 255):X2}";

    /// <summary>The layer's name on nodes.</summary>
    public static string GetLayer(znLayerType type) => type.ToString();

    /// <summary>The drawing order at a height: characters further down the screen cover those further up.</summary>
    public static int GetSortingOrderByY(float y) => Place.Depth(y);

    /// <summary>Moves a place by up to a radius along each axis on which it is not 0.</summary>
    /// <param name="isShow">It is only seen, and no rule depends on it.</param>
    public static void GetRandomPos(ref Vector3 pos, float radius, bool isShow = false)
    {
        pos = new(Moved(pos.X), Moved(pos.Y), Moved(pos.Z));
        float Moved(float at) => at == 0 ? 0 : at + (isShow ? (DataHost.Now.CosmeticRandom.NextSingle() * 2 - 1) * radius : RandomBetween(-radius, radius));
    }

    /// <summary>The nearest place to stand on within a distance.</summary>
    public static bool GetValidPosition(Vector3 pos, float maxDistance, out Vector3 valid) =>
        App.Current.Navigation.TryFindNearest(pos, maxDistance, out valid);

    /// <summary>Draws a place to stand on between two corners; it stays as it was when none is found.</summary>
    public static void GetRandomPosition(Vector3 min, Vector3 max, ref Vector3 pos) =>
        FindPosition(() => new(RandomBetween(min.X, max.X), RandomBetween(min.Y, max.Y), 0), ref pos);

    /// <summary>Draws a place to stand on around another; it stays as it was when none is found.</summary>
    public static void GetRandomPosition(Vector3 centre, float radius, ref Vector3 pos) => FindPosition(() =>
    {
        var tried = centre;
        GetRandomPos(ref tried, radius);
        return tried;
    }, ref pos);

    /// <summary>True with a network. Without one the player is told so again and again until there is one.</summary>
    public static bool EnableNetwork()
    {
        if (RulesHost.Now.IsOnline()) return true;
        RulesHost.Now.Screens.MessageBox(znGameText.GetText("GT_Network_Connect_Error"),
            () => znCoroutineRunner.SetCoroutine(0.1f, () => EnableNetwork(), true));
        return false;
    }

    /// <summary>True for the events that have no window of their own.</summary>
    public static bool IsEmptyEvent(znE_EVENT_UI_TYPE type) => type >= znE_EVENT_UI_TYPE.UIType6;

    public static string GetLoginLogoIconStr(znLoginType type) => type switch
    {
        znLoginType.Google => "logo_google",
        znLoginType.Apple => "logo_Apple",
        _ => "",
    };

    /// <summary>A number between two others; both can be drawn.</summary>
    static float RandomBetween(float min, float max) => min + Draw.NumberUpTo(max - min);

    static void FindPosition(Func<Vector3> draw, ref Vector3 pos)
    {
        for (var i = 0; i < 30; i++)
        {
            if (!GetValidPosition(draw(), 1, out var valid)) continue;
            pos = valid;
            return;
        }
    }
}
