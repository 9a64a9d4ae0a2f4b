namespace Wardens.Game;

/// <summary>Plays the effects that scripts and layouts describe.</summary>
public sealed class znEffectManager : znSingleton<znEffectManager>
{
    /// <summary>How the files of content/effects begin; all else is a layout.</summary>
    const string EffectFile = "fx-";

    /// <summary>Draws an effect on a body in front of all who stand up to three units nearer.</summary>
    const int BeforeOthers = 30;

    /// <summary>The scale of hit effects on captain and wardens, and how far below their middle these play, in units.</summary>
    const float OwnBlowScale = 0.7f, OwnBlowOffset = 0.35f;

    static readonly Quaternion Back = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI);

    readonly Dictionary<string, znEffectData> dataList = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<int, znEffectBranchData> branchDataList = [];
    readonly Dictionary<string, znObjectPool<znEffectObject>> effectPool = [];

    Node effectObjectRoot => field ? field : field = new Node("Root_EffectObject");

    public void Init()
    {
        dataList.Clear();
        branchDataList.Clear();
        Read("Effect", node => new znEffectData(node), data => data.name, dataList);
        Read("Branch", node => new znEffectBranchData(node), branch => branch.key, branchDataList);

        static void Read<TKey, T>(string element, Func<znXmlNode, T> load, Func<T, TKey> key, Dictionary<TKey, T> records) where TKey : notnull
        {
            foreach (var node in znXmlDocument.LoadAll("EffectList", element))
            {
                var record = load(node);
                node.CheckAttrs();
                if (!records.TryAdd(key(record), record)) node.ErrorPrint($"{element} 중복 Key! [{key(record)}]");
            }
        }
    }

    public void Reset() => Init();

    /// <summary>Lets all effects of the scene go.</summary>
    public void Clear()
    {
        foreach (var pool in effectPool.Values) pool.Clear();
        effectPool.Clear();
    }

    /// <summary>Case does not matter.</summary>
    public znEffectData? GetData(string name)
    {
        if (dataList.TryGetValue(name, out var data)) return data;
        Log.ErrorOnce($"Effect Data Find Error {name}");
        return null;
    }

    /// <summary>Plays an effect, or the layout that shows it, somewhere in the world.</summary>
    public znEffectObject? CreateEffect(string effectName, Vector3 position, Quaternion rotation, float scale = 1, int addLayer = 0)
    {
        if (znBattleSceneBase.isUnseen || Pool(effectName).New() is not { } effect) return null;
        (effect.Node.WorldPosition, effect.Node.DrawOffset, effect.Node.Rotation, effect.Node.Scale) = (position, default, rotation, new Vector3(scale));
        effect.Create(effectName, addLayer);
        return effect;
    }

    /// <summary>Makes some effects ahead, for a fight in which they will be seen all the time.</summary>
    public void Ready(int count, params ReadOnlySpan<string> names)
    {
        foreach (var name in names)
            if (GetData(name) is { } data) Pool(data.effectPrefab).Ready(count);
    }

    /// <summary>Plays an effect on a node, or somewhere in the world.</summary>
    public znEffectObject? CreateEffectByData(string dataKey, Node? parent, Vector3 position)
    {
        if (GetData(dataKey) is not { } data) return null;
        var effect = CreateEffect(data.effectPrefab, parent?.SeenPosition ?? position, Quaternion.Identity, 1, data.addSortingOrder);
        if (effect && parent is not null) Hang(effect, parent, Vector3.Zero);
        return effect;
    }

    /// <summary>Lets an effect play on an actor: at its feet or in its middle, or on the bone that the effect asks for.</summary>
    public znEffectObject? ProcessAttachEffect(znCharacter? attachTarget, znEffectData? data, bool isCenter)
    {
        if (!attachTarget || data is null || znBattleSceneBase.isUnseen) return null;
        if (data.branchKey > 0 && branchDataList.GetValueOrDefault(data.branchKey) is { } branch && branch.CheckBranch()) data = GetData(branch.name) ?? data;
        var bone = data.bone.Length > 0 ? attachTarget.GetBone(data.bone) : null;
        var (offset, isOnBody) = (data.offset, isCenter && bone is null);
        znGameUtil.GetApplyRotationPos(ref offset, attachTarget.GetForward());
        // Effects on a body are drawn in front of all who stand around it.
        var addLayer = data.addSortingOrder + (isOnBody && data.addSortingOrder >= 0 ? BeforeOthers : 0);
        var place = bone?.SeenPosition ?? (isCenter ? attachTarget.seenCenter : attachTarget.seenPosition) + offset;
        var scale = 1f;
        // Smaller and lower on captain and wardens, so that it does not cover their faces.
        if (isOnBody && !data.isKeepAttach && data.addSortingOrder >= 0 && BattleCrowd.IsOurs(attachTarget)) (scale, place.Y) = (OwnBlowScale, place.Y - OwnBlowOffset);
        var effect = CreateEffect(data.effectPrefab, place, data.isTurned && attachTarget.GetForward().X < 0 ? Back : Quaternion.Identity, scale, addLayer);
        if (!effect) return null;
        // Sorted by where the actor stands, however high the effect begins.
        effect.UpdateSortingOrder(attachTarget.depth);
        if (!data.isKeepAttach) return effect;
        Hang(effect, bone ?? attachTarget.Node, bone is null ? data.offset : default);
        attachTarget.OnAddAttatchEffect(effect);
        return effect;
    }

    /// <summary>Lets an effect play on an actor until it is disposed of. That may happen late, when the effect has long ended by itself.</summary>
    public IDisposable? Attach(znCharacter actor, string name) => ProcessAttachEffect(actor, GetData(name), isCenter: false) is { } effect ? new Hold(effect, effect.use) : null;

    /// <summary>Lets an effect play on a part of a screen, with its sound.</summary>
    public znEffectObject? CreateGrowthEffect(string effectKey, Node attach, string sound = "")
    {
        if (sound.Length > 0) znSoundManager.Instance.Play(sound);
        return znAddressables.LoadPrefab(effectKey, attach) is { } effect ? effect.GetOrAdd<znEffectObject>() : null;
    }

    /// <summary>Lets an effect play on a part of a screen in place of the one before; an empty name only ends that.</summary>
    public void Replace(ref znEffectObject? effect, string effectKey, Node attach)
    {
        Destroy(ref effect);
        if (effectKey.Length > 0) effect = CreateGrowthEffect(effectKey, attach);
    }

    /// <summary>Ends an effect early.</summary>
    public void Destroy(ref znEffectObject? effect)
    {
        if (effect) effect.Destroy();
        effect = null;
    }

    /// <summary>Takes back one that has played.</summary>
    internal void Remove(znEffectObject effect)
    {
        effect.Node.MoveTo(effectObjectRoot, keepPlace: true);
        if (effectPool.TryGetValue(effect.poolName, out var pool) && pool.usingList.Contains(effect)) pool.Remove(effect);
        else effect.Node.Destroy();
    }

    /// <summary>Takes an effect off a node that will not be there much longer.</summary>
    internal void TakeOff(znEffectObject effect) => effect.Node.MoveTo(effectObjectRoot, keepPlace: true);

    static void Hang(znEffectObject effect, Node parent, Vector3 place)
    {
        effect.Node.MoveTo(parent, keepPlace: true);
        (effect.Node.Position, effect.Node.DrawOffset) = (place, default);
    }

    znObjectPool<znEffectObject> Pool(string effectName)
    {
        if (effectPool.TryGetValue(effectName, out var pool) && pool.isInit) return pool;
        pool = effectPool[effectName] = new();
        if (!effectName.StartsWith(EffectFile, StringComparison.Ordinal)) pool.Init(effectObjectRoot, effectName);
        else
        {
            var template = new Node(effectName, effectObjectRoot) { Active = false };
            template.Add<Particles>().Effect = App.Current.Assets.LoadNow<ParticleEffect>(effectName);
            pool.Init(template);
        }
        return pool;
    }

    sealed class Hold(znEffectObject effect, int use) : IDisposable
    {
        public void Dispose()
        {
            if (effect && effect.use == use) effect.Destroy();
        }
    }
}
