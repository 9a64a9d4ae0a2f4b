using System.Text.Json;

namespace Wardens.Game;

/// <summary>The small lists of the game data that have no kind of their own.</summary>
public sealed partial class znOtherDataTable
{
    public void Load(JsonElement node)
    {
    }
}
