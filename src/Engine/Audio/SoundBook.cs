namespace Wardens.Engine;

/// <summary>
/// All recipes of a folder. Instruments may stand in any file and serve all of them. How recipes are written
/// is told in docs/writing-sound.md.
/// </summary>
public sealed class SoundBook
{
    static readonly string[] Headings = ["instrument", "effect", "music", "section"];

    readonly Dictionary<string, (Instrument Instrument, string Source)> _instruments = [];
    readonly Dictionary<string, SoundRecipe> _recipes = [];
    readonly List<string> _faults = [];

    public SoundBook(IEnumerable<(string File, string Text)> files)
    {
        var blocks = files.SelectMany(f => Blocks(f.File, f.Text)).ToList();
        foreach (var block in blocks.Where(b => b.Kind == "instrument")) Try(() => AddInstrument(block));
        foreach (var block in blocks.Where(b => b.Kind is "effect" or "music")) Try(() => AddRecipe(block));
    }

    public IReadOnlyDictionary<string, SoundRecipe> Recipes => _recipes;

    /// <summary>Everything that is wrong, each with file, line and what was expected. Sounds without a fault can be used all the same.</summary>
    public IReadOnlyList<string> Faults => _faults;

    public static SoundBook Read(string folder) =>
        new(Directory.EnumerateFiles(folder, "*.sound", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
            .Select(f => (Path.GetRelativePath(folder, f), File.ReadAllText(f))));

    internal Instrument Find(RecipeLine line, string name, HashSet<string> sources)
    {
        if (!_instruments.TryGetValue(name, out var found)) throw line.Fault($"expected a voice or an instrument, found \"{name}\"");
        sources.Add(found.Source);
        return found.Instrument;
    }

    /// <summary>Runs one step of the reading; a fault is noted and the reading goes on behind it.</summary>
    internal bool Try(Action read)
    {
        try
        {
            read();
            return true;
        }
        catch (RecipeFault fault)
        {
            Report(fault);
            return false;
        }
    }

    /// <summary>Notes a fault once, even if its line serves several sounds and is read for each of them.</summary>
    internal void Report(RecipeFault fault)
    {
        if (!_faults.Contains(fault.Message)) _faults.Add(fault.Message);
    }

    List<RecipeBlock> Blocks(string file, string text)
    {
        var blocks = new List<RecipeBlock>();
        var common = new List<RecipeLine>();
        var lines = common;
        var number = 0;
        foreach (var row in text.Split('\n'))
        {
            number++;
            var words = RecipeLine.Split(row);
            if (words.Length == 0) continue;
            var line = new RecipeLine(file, number, words);
            if (!Headings.Contains(words[0]))
            {
                lines.Add(line);
                continue;
            }
            lines = [];
            Try(() =>
            {
                var block = new RecipeBlock(line.Word("a heading"), line.Word("a name"), file, line, lines);
                if (block.Kind != "section") blocks.Add(block);
                else if (blocks.LastOrDefault() is { Kind: "music" } music) music.Sections.Add(block);
                else throw line.Fault("a section belongs below a piece of music");
                if (block.Kind is "effect" or "music") lines.AddRange(common);
            });
        }
        return blocks;
    }

    void AddInstrument(RecipeBlock block)
    {
        block.Heading.End();
        var instrument = InstrumentReader.Read(this, block);
        if (!_instruments.TryAdd(block.Name, (instrument, block.Source)))
            throw block.Heading.Fault($"there is already an instrument \"{block.Name}\"");
    }

    void AddRecipe(RecipeBlock block)
    {
        if (new ScoreReader(this, block).Read() is { } recipe && !_recipes.TryAdd(block.Name, recipe))
            throw block.Heading.Fault($"there is already a sound \"{block.Name}\"");
    }
}

/// <summary>A heading of a recipe file with the lines below it.</summary>
sealed record RecipeBlock(string Kind, string Name, string File, RecipeLine Heading, List<RecipeLine> Lines)
{
    public List<RecipeBlock> Sections { get; } = [];

    public string Source => string.Join('\n', [Heading.Text, .. Lines.Select(l => l.Text), .. Sections.Select(s => s.Source)]);
}
