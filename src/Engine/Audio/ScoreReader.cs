/*
 * Turns a recipe block into a SoundRecipe with a flat list of notes. Settings and voices are read
 * first, as they fix the length of a bar and the players; ReadSection then has ReadPart and
 * ReadBar cut each line into steps, and AddNotes turns the steps into notes in _notes. Steps are
 * measured in bars and become seconds only in AddNotes, so _bar must be set before a section is
 * read. Work on single lines goes through book.Try, and milder faults through book.Report.
 */
namespace Wardens.Engine;

/// <summary>Reads the lines below the heading of an effect or a piece of music and writes out its notes.</summary>
sealed class ScoreReader(SoundBook book, RecipeBlock block)
{
    /// <summary>
    /// From soft to loud; Force works out the loudness from the place in this list.
    /// </summary>
    static readonly string[] Marks = ["ppp", "pp", "p", "mp", "mf", "f", "ff"];

    sealed record Player(Instrument Instrument, int Lowest, float Volume, float Pan);
    sealed record Part(string Name, Player Player, float From, float To, List<Step> Steps, int Bars);
    /// <summary>
    /// Start and length are in bars, counted from the beginning of the part, and from that of the
    /// section once ReadSection has moved the step.
    /// </summary>
    readonly record struct Step(float Start, float Length, string Word, RecipeLine Line);

    readonly bool _isMusic = block.Kind == "music";
    readonly Dictionary<string, Player> _players = [];
    readonly Dictionary<string, List<RecipeLine>> _sections = [];
    /// <summary>
    /// Filled by book.Find with what the instruments are made from. Read sorts it, so that the
    /// source text does not depend on the order of a set.
    /// </summary>
    readonly HashSet<string> _sources = [];
    readonly List<Note> _notes = [];
    string[] _order = [];
    float _tempo = 100, _beats = 4, _room = 1.2f, _loudness = -20;
    float _bar;

    /// <summary>None when a fault leaves nothing to play.</summary>
    public SoundRecipe? Read()
    {
        var length = _isMusic ? ReadMusic() : ReadEffect();
        if (_notes.Count == 0) return null;
        // An effect lasts until its last note has died away, which may be longer than its bar;
        // music keeps the length of its bars.
        if (!_isMusic) length = _notes.Max(End);
        return new SoundRecipe
        {
            Name = block.Name, File = block.File, IsMusic = _isMusic, Length = length, Notes = _notes, Room = _room, Loudness = _loudness,
            Source = string.Join('\n', _sources.Order(StringComparer.Ordinal).Append(block.Source)),
        };
    }

    /// <summary>A note is over when neither it nor its reverb can be heard.</summary>
    float End(Note note)
    {
        // Half the time of the room is counted as audible. A note held for 0.5 s with a release,
        // in a room of 1.2 s, gives 0.6 + 0.5 = 1.1 s.
        var answer = note.Instrument.Room == 0 ? 0 : _room * 0.5f + (note.Instrument.Release == null ? 0 : note.Held);
        return note.Start + Math.Max(note.Instrument.Sounding(note.Held), answer);
    }

    float ReadEffect()
    {
        _bar = block.Heading.Number("the seconds of its bar");
        block.Heading.End();
        // ToList runs Setting on all lines before the first part is read, so a voice may be
        // defined below the line that uses it.
        var score = block.Lines.Where(line => !Setting(line)).ToList();
        ReadSection(score, 0);
        return _bar;
    }

    float ReadMusic()
    {
        block.Heading.End();
        // Outside its sections, music has only settings. Setting took nothing from these lines, so
        // the fault names their first word.
        foreach (var line in block.Lines.Where(line => !Setting(line)))
            book.Report(line.Expected("tempo, beats, order, voice, room or loudness"));
        // Worked out after all settings, wherever they stand: 4 beats at a tempo of 100 last 2.4
        // s.
        _bar = _beats * 60 / _tempo;
        foreach (var section in block.Sections) book.Try(() => AddSection(section));
        var start = 0f;
        // Sections are read here and not when they are added, so one that the order names twice is
        // written out twice, at different times. An unknown name is reported and takes up no time.
        foreach (var name in _order)
            if (_sections.TryGetValue(name, out var lines)) start += ReadSection(lines, start) * _bar;
            else book.Report(block.Heading.Fault($"the order names a section \"{name}\" that is not there"));
        return start;
    }

    /// <summary>Reads a line that is no part of the score.</summary>
    bool Setting(RecipeLine line)
    {
        line.Rewind();
        // Stays true when a fault breaks off the reading, so that a faulty setting is not taken
        // for a line of the score and reported a second time.
        var isSetting = true;
        book.Try(() =>
        {
            if (line.Take("room")) _room = line.Number("seconds");
            else if (line.Take("loudness")) _loudness = line.Number("LUFS, such as -20");
            else if (line.Take("voice")) AddPlayer(line);
            else if (_isMusic && line.Take("tempo")) _tempo = line.Number("beats a minute");
            else if (_isMusic && line.Take("beats")) _beats = line.Number("beats in a bar");
            else if (_isMusic && line.Take("order")) _order = line.Rest("a section");
            else isSetting = false;
            if (isSetting) line.End();
        });
        return isSetting;
    }

    void AddPlayer(RecipeLine line)
    {
        var name = line.Word("a name");
        // Without options, a voice starts at C3 (48), with a volume of 1 and in the middle.
        var player = new Player(book.Find(line, line.Word("an instrument"), _sources), 48, 1, 0);
        while (!line.AtEnd)
            player = line.Word() switch
            {
                "from" => player with { Lowest = Pitch.Parse(line.Word("a note")) ?? throw line.Fault("expected a lowest note, such as D3") },
                "volume" => player with { Volume = line.Number("a volume") },
                "pan" => player with { Pan = line.Number("a place from -1 (left) to 1 (right)") },
                var other => throw line.Fault($"expected from, volume or pan, found \"{other}\""),
            };
        // Reached only when the whole line was understood; a later voice of the same name takes
        // the place of the earlier one.
        _players[name] = player;
    }

    /// <summary>A section like another one takes over its lines, save for the voices that it writes anew.</summary>
    void AddSection(RecipeBlock section)
    {
        // A copy, so that the lines inserted from another section do not end up in the block
        // itself.
        var lines = section.Lines.ToList();
        if (section.Heading.Take("like"))
        {
            var other = section.Heading.Word("a section");
            if (!_sections.TryGetValue(other, out var inherited)) throw section.Heading.Fault($"there is no section \"{other}\" above");
            // If the verse has chords and bass, a section "like verse" that writes only bass keeps
            // the chords of the verse and drops its bass. Sections are added in order, so only one
            // further up can be taken over.
            var own = lines.Select(Name).ToHashSet();
            lines.InsertRange(0, inherited.Where(l => !own.Contains(Name(l))));
        }
        section.Heading.End();
        if (!_sections.TryAdd(section.Name, lines)) throw section.Heading.Fault($"there is already a section \"{section.Name}\"");
    }

    static string Name(RecipeLine line)
    {
        line.Rewind();
        return line.Peek;
    }

    /// <summary>Writes out the notes of a section and returns its number of bars.</summary>
    int ReadSection(List<RecipeLine> lines, float start)
    {
        var parts = new List<Part>();
        foreach (var line in lines) book.Try(() => parts.Add(ReadPart(line)));
        if (parts.Count == 0) return 0;
        var chords = parts.Find(p => p.Name == "chords");
        // The chords decide how long the section is; without them the longest part does.
        var bars = chords?.Bars ?? parts.Max(p => p.Bars);
        foreach (var part in parts.Where(p => p != chords))
        {
            if (bars % part.Bars != 0)
                book.Report(part.Steps[0].Line.Fault($"{part.Bars} bars do not fill the {bars} bars of the section"));
            // A shorter part is repeated until the section is full. After the fault above it still
            // plays, cut off at the end: 3 bars in a section of 8 start at 0, 3 and 6.
            for (var bar = 0; bar < bars; bar += part.Bars)
                foreach (var step in part.Steps)
                    if (bar + step.Start < bars)
                        book.Try(() => AddNotes(part, step with { Start = bar + step.Start }, chords, start, bars));
        }
        return bars;
    }

    Part ReadPart(RecipeLine line)
    {
        line.Rewind();
        var name = line.Word("a voice");
        // Chords sound only through the other voices, so they get no player. A name without a
        // voice line is looked up as an instrument and played with the default settings.
        var player = name == "chords" ? null : _players.GetValueOrDefault(name) ?? new Player(book.Find(line, name, _sources), 48, 1, 0);
        var (from, to) = (Force("mf"), Force("mf"));
        if (line.Peek != "|")
        {
            // "mp>f" grows over the section, while a single mark is both the first and the last
            // and so stays even.
            var marks = line.Word().Split('>');
            if (marks.Length > 2 || marks.Any(m => !Marks.Contains(m)))
                throw line.Fault($"expected | or how loud it is played ({string.Join(' ', Marks)}, or mp>f), found \"{string.Join('>', marks)}\"");
            (from, to) = (Force(marks[0]), Force(marks[^1]));
        }
        if (!line.Take("|")) throw line.Expected("|");

        var steps = new List<Step>();
        var bars = 0;
        var lastBar = 0;
        while (!line.AtEnd)
        {
            if (line.Take("%"))
            {
                if (bars == 0) throw line.Fault("expected a bar before %, which repeats it");
                // lastBar stays at the last bar that was written out, so several % in a row all
                // repeat that one. The ToList is needed because the list cannot grow while it is
                // being searched.
                steps.AddRange(steps.Where(s => (int)s.Start == lastBar).Select(s => s with { Start = s.Start - lastBar + bars }).ToList());
            }
            else
            {
                lastBar = bars;
                ReadBar(line, steps, bars);
            }
            bars++;
            // The bar line behind the last bar may be left out.
            if (!line.AtEnd && !line.Take("|")) throw line.Expected("|");
        }
        if (bars == 0) throw line.Expected("a bar of notes");
        return new Part(name, player!, from, to, steps, bars);
    }

    /// <summary>The steps of a bar share its time evenly; a pair of brackets is one step that is shared again.</summary>
    void ReadBar(RecipeLine line, List<Step> steps, int bar)
    {
        var items = new List<object>();
        while (!line.AtEnd && line.Peek != "|")
            items.Add(line.Take("[") ? ReadInner(line) : line.Word());
        if (items.Count == 0) throw line.Expected("a note, a hold (-) or a rest (.)");
        // A beat is divided into 12 parts, so 4 beats can be shared by 3, 4, 6, 8, 12 or 16 steps
        // but not by 5 or 7. What stands inside brackets is not checked, nor are effects.
        if (_isMusic && _beats * 12 % items.Count != 0)
            throw line.Fault($"bar {bar + 1} has {items.Count} steps, which {_beats} beats cannot share evenly");
        Place(items, bar, 1);

        // "1 [3 5] -" puts 1 at 0 for a third of the bar, 3 at 1/3 for a sixth and 5 at 1/2 for a
        // sixth; the hold then lengthens 5 to half a bar. A hold at the start of a bar lengthens
        // the last step of the bar before.
        void Place(List<object> shared, float at, float whole)
        {
            var each = whole / shared.Count;
            foreach (var item in shared)
            {
                if (item is List<object> inner) Place(inner, at, each);
                else if (item is not "-") steps.Add(new Step(at, each, (string)item, line));
                else if (steps.Count == 0) throw line.Fault("expected a note before the hold (-)");
                else steps[^1] = steps[^1] with { Length = steps[^1].Length + each };
                at += each;
            }
        }
    }

    /// <summary>
    /// Called when the opening bracket is already taken. Word throws at the end of the line, so a
    /// missing closing bracket cannot keep the loop running.
    /// </summary>
    static List<object> ReadInner(RecipeLine line)
    {
        var items = new List<object>();
        while (!line.Take("]")) items.Add(line.Take("[") ? ReadInner(line) : line.Word("]"));
        return items;
    }

    void AddNotes(Part part, Step step, Part? chords, float start, int bars)
    {
        if (step.Word == ".") return;
        var accent = step.Word.EndsWith('!');
        var word = step.Word.TrimEnd('!');
        // The force glides over the whole section and not over each repeat of a part: mp>f goes
        // from 0.61 to 0.87 and is at 0.74 halfway. An accent on "o" gives 1.3, not 0.55.
        var force = float.Lerp(part.From, part.To, step.Start / bars) * (accent ? 1.3f : word == "o" ? 0.55f : 1);
        var order = 0;
        foreach (var pitch in Pitches(word, part.Player, step, chords))
        {
            var (player, instrument) = (part.Player, part.Player.Instrument);
            var own = force;
            // Notes of one step follow each other by the strum, in the order in which Pitches
            // gives them.
            var time = start + step.Start * _bar + order++ * instrument.Strum;
            if (_isMusic)
            {
                // No hand is exact: a few milliseconds and a little force, the same in every rendering.
                var chance = new Random(_notes.Count * 7919 + (int)pitch);
                // Up to 6 ms late and up to 6% softer or louder. The seed counts the notes written
                // so far, so a note that is added also changes the chance of those behind it.
                time += 0.006f * chance.NextSingle();
                own *= 0.94f + 0.12f * chance.NextSingle();
            }
            _notes.Add(new Note(instrument, time, step.Length * _bar, pitch, player.Volume * instrument.Volume, own,
                Math.Clamp(player.Pan + instrument.Pan, -1, 1)));
        }
    }

    static IEnumerable<int> Pitches(string word, Player player, Step step, Part? chords)
    {
        if (word is "x" or "o") return [player.Lowest];
        if (word == "*") return Now().CloseVoicing(player.Lowest);
        // Names of notes are tried first, then steps of the chord. Over Am with 48 as the lowest
        // note, "1+5" gives 57 and 64.
        return word.Split('+').Select(w =>
            Pitch.Parse(w) ?? (int.TryParse(w, out var degree) && degree is >= 0 and < 30 ? Now().Step(degree, player.Lowest)
            : throw step.Line.Fault($"expected a note such as F#4, a step of the chord (1 5 8), x, o, * or a rest (.), found \"{w}\"")));

        Chord Now()
        {
            // Takes the last chord that has begun by now. The margin of a thousandth of a bar
            // makes up for rounding when shares of a bar are added up.
            var name = chords?.Steps.FindLast(c => c.Start <= step.Start + 0.001f).Word ?? throw step.Line.Fault($"\"{word}\" needs a line of chords");
            return Chord.Parse(name) ?? throw chords.Steps[0].Line.Fault($"expected a chord (a letter and one of: {Chord.KindNames}), found \"{name}\"");
        }
    }

    /// <summary>
    /// Runs from 0.22 for ppp in steps of 0.13 to 1 for ff. The mark must be in the list, which
    /// ReadPart checks before.
    /// </summary>
    static float Force(string mark) => 0.22f + 0.13f * Array.IndexOf(Marks, mark);
}
