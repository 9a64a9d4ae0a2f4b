namespace Wardens.Game;

/// <summary>A chart at work in one actor: its default state, and at most one other above it.</summary>
public sealed class znAIChartRuntime
{
    /// <summary>Most states that may start one another within one call; more count as an endless loop.</summary>
    const int MostStarts = 16;

    readonly znCharacter _owner;
    readonly Dictionary<string, znAIStateRuntime> _stateList = [];

    /// <summary>The names of the replaced states, by the names of those that replace them.</summary>
    readonly Dictionary<string, string> _overrideNames = [];

    readonly Stack<znAIStateRuntime> _aiState = [];
    znAIStateRuntime? _defaultState;
    int _starts;

    public znAIChartRuntime(znCharacter owner, znAIChartData data)
    {
        (_owner, name) = (owner, data.name);
        foreach (var entry in data.States)
            if (entry.data is not null) CreateAIState(entry.data, entry);
        if (_defaultState is null) Log.ErrorOnce($"[{owner.Node.Name}]의 AIChart : [{name}]에 시작 state가 없습니다.");
    }

    public string name { get; }

    public znAIStateRuntime? currentState { get; private set; }

    public string GetCurrentState() => currentState?.stateName ?? "";

    public znAIStateRuntime? GetDefaultState() => _defaultState;

    /// <summary>Starts the default state.</summary>
    public void Begin()
    {
        if (_defaultState is null) return;
        _aiState.Push(_defaultState);
        Start();
    }

    /// <summary>Returns to the default state. Default also drops the target; Clear goes on to the state of that name, if the chart has one.</summary>
    public void SetState(string stateName, znAIChangeType type)
    {
        if (type == znAIChangeType.None) Log.Error($"SetState Error - {type}");
        else
        {
            while (_aiState.Count > 1) _aiState.Pop().Clear();
            if (type == znAIChangeType.Default) _owner.comTarget.SetTarget(null);
            else if (FindAIState(stateName) is { } state)
            {
                if (_owner.comAI.reservationValue.IsData()) state.aiValue.SetData(_owner.comAI.reservationValue);
                _aiState.Push(state);
            }
            else _owner.comAI.reservationValue.Clear();
        }
        if (_aiState.Count > 0) Start();
        else Log.ErrorOnce($"SetState 실패! {_owner.info.key}-{_owner.info.data._name}");
    }

    public void Update(float seconds) => currentState?.Update(seconds);

    /// <summary>The action of the current state has ended.</summary>
    public void EndAction() => currentState?.End();

    void Start()
    {
        currentState = _aiState.Peek();
        if (_starts >= MostStarts)
        {
            Log.ErrorOnce($"{currentState.place}: {currentState.stateName} starts itself again and again without an action");
            return;
        }
        _starts++;
        currentState.Start();
        _starts--;
    }

    /// <summary>Of two states with one name the first stays, unless the other says that it takes its place.</summary>
    void CreateAIState(znAIStateData data, znAIChartStateData entry)
    {
        var state = new znAIStateRuntime(_owner, data, entry.actionName);
        if (data.overrideState.Length == 0) _stateList.TryAdd(data.name, state);
        else
        {
            if (!_stateList.ContainsKey(data.overrideState)) Log.ErrorOnce($"{data.place}: Override 할 {name} / {data.overrideState}의 AiState가 없음! 확인바람!");
            _stateList[data.overrideState] = state;
            _overrideNames[data.name] = data.overrideState;
        }
        if (entry.isDefalt) _defaultState = state;
    }

    znAIStateRuntime? FindAIState(string stateName) =>
        _stateList.GetValueOrDefault(stateName) ?? (_overrideNames.TryGetValue(stateName, out var replaced) ? _stateList.GetValueOrDefault(replaced) : null);
}
