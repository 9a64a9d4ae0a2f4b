/*
 * Gives unit tests a player whose state lives in static objects, so the constructor clears it
 * before a test and Dispose clears it afterwards. World builds the smallest set of tables a test
 * needs, with its seven characters made by Character. Make then turns a key from those tables into
 * a character object. Actor can be attached to such a character with Of and writes down the calls
 * it receives, so that a test can compare them as text.
 */
namespace Wardens.Game.Tests;

/// <summary>A test with a fresh player, a clock that is turned by hand, and characters to try things with.</summary>
public abstract class PlayerTest : GameDataTest
{
    protected const int Captain = 1, Warden = 2, Follower = 3, Monster = 4, Boss = 5, Wall = 6, Tree = 7;

    readonly string _folder = Directory.CreateTempSubdirectory("wardens-").FullName;

    protected PlayerTest()
    {
        // The App gets a folder of its own, so files saved by one test are not found by another.
        App = new App(new AppSetup { Data = _folder });
        Player.Clear();
        Dice = 0.5;
    }

    protected App App { get; }

    /// <summary>Seven characters with health 1000, attack 100 and, where given, other stats, the same at any level.</summary>
    private protected static GameData World(params (string Stat, float Value)[] stats)
    {
        // A stat given by the caller replaces the value here if the name is the same: ("HP", 50)
        // gives health 50.
        var row = new Dictionary<string, object> { ["Key"] = 1, ["HP"] = 1000, ["Attack"] = 100 };
        foreach (var (stat, value) in stats) row[stat] = value;
        // Stat row 2 holds only a key and is named as LevelStat, so a higher level adds nothing to
        // the values of row 1.
        return new GameData().With(znDataInfoType.Stat, row).With(znDataInfoType.Stat, new { Key = 2 })
            .With(znDataInfoType.CharacterStat, new { Key = 1, BaseStat = 1, LevelStat = 2 })
            .Constant("CriticalConst", 100).Constant("SkillCoolTimeConst", 100).Constant("DamageReductionMax", 0.9).Constant("DamageReduceMaxValue", 0.8)
            .Constant("AttackSpeed", 2).Constant("AttackSpeedMax", 0.2).Constant("MoveSpeed", 4).Constant("MoveSpeedMax", 6).Constant("RuneConstValue", 1000)
            .Constant("AttributeDamageRatio", 0.3).Constant("AttributeWeekDamageRatio", -0.2)
            .With(znDataInfoType.Character, Character(Captain, "Player"))
            .With(znDataInfoType.Character, Character(Warden, "WardenLeader", attribute: "Water"))
            .With(znDataInfoType.Character, Character(Follower, "Warden"))
            .With(znDataInfoType.Character, Character(Monster, "Monster", "Enemy", attribute: "Nature"))
            .With(znDataInfoType.Character, Character(Boss, "Boss", "Enemy"))
            .With(znDataInfoType.Character, Character(Wall, "Object", "Enemy", "Building"))
            .With(znDataInfoType.Character, Character(Tree, "Contents_Tree", "Enemy"));
    }

    protected static Dictionary<string, object> Character(int key, string type, string team = "Ally", string tribe = "Human", string attribute = "Fire",
        int stat = 1, int grade = 6, params int[] skills)
    {
        var row = new Dictionary<string, object>
        {
            ["Key"] = key, ["TeamType"] = team, ["ClassType"] = "Tanker", ["Attribute"] = attribute, ["CharacterType"] = type, ["TribeType"] = tribe,
            ["CharacterStat"] = stat, ["Grade"] = grade, ["Rotation"] = true,
        };
        // Columns count from 1 while the array counts from 0: the skills 11 and 12 become
        // BaseSkill1 = 11 and BaseSkill2 = 12.
        for (var i = 0; i < skills.Length; i++) row[$"BaseSkill{i + 1}"] = skills[i];
        return row;
    }

    protected static znCharacterInfo Make(int key, int level = 1, int reinforce = 0, Action<znCharacterInfoParam>? with = null)
    {
        var record = new znCharacterInfoParam { key = key, level = level, reinforce = reinforce };
        // Runs before SetData, so the changes of the caller are in the record when the character
        // is filled from it.
        with?.Invoke(record);
        var made = new znCharacterInfo();
        made.SetData(record, (ulong)key, znAttributeType.Count, null);
        return made;
    }

    public override void Dispose()
    {
        Player.Clear();
        App.Dispose();
        // Comes after the App is disposed, because the App was given this folder for its data.
        Directory.Delete(_folder, recursive: true);
        base.Dispose();
    }
}

/// <summary>An actor that only records its calls.</summary>
sealed class Actor : IBattleActor
{
    public readonly List<string> Told = [];
    public znCharacterState State;

    public static Actor Of(znCharacterInfo info, znCharacterState state = znCharacterState.None)
    {
        var actor = new Actor { State = state };
        info.SetOwner(actor);
        return actor;
    }

    /// <summary>
    /// True as soon as one bit is shared: with State 0b011, asking for 0b110 gives 0b010 and so
    /// true.
    /// </summary>
    public bool IsState(znCharacterState state) => (State & state) != 0;

    /// <summary>
    /// Clearing touches only the named bits: 0b111 without 0b010 leaves 0b101.
    /// </summary>
    public void AddState(znCharacterState state, bool isSet) => State = isSet ? State | state : State & ~state;

    public void OnDamage(znDamageInfo damage) => Told.Add($"damage {damage.damage}");

    public void ShowDamage(znDamageInfo damage) => Told.Add($"show {damage.buffName}");

    public void OnDead() => Told.Add("dead");

    public void OnAddBuff(znBuffEffect buff) => Told.Add($"+{buff.key}");

    public void OnRemoveBuff(znBuffEffect buff) => Told.Add($"-{buff.key}");

    /// <summary>
    /// A whole list makes one entry, such as -[3,5], which tells it apart from buffs removed
    /// singly.
    /// </summary>
    public void OnRemoveBuffList(List<znBuffEffect> buffs) => Told.Add($"-[{string.Join(',', buffs.Select(buff => buff.key))}]");

    public IDisposable? AddEffect(string name)
    {
        Told.Add($"effect {name}");
        // The end is recorded when the caller disposes the effect, so Told also shows when it
        // stopped.
        return new Ending(() => Told.Add($"end {name}"));
    }

    sealed class Ending(Action end) : IDisposable
    {
        public void Dispose() => end();
    }
}
