namespace Wardens.Game;

/// <summary>How much there is of some goods. A click tells about them, the plus leads to where more can be got.</summary>
public sealed class znUIGoodsInfo : Widget
{
    [Child] Image Icon;
    [Child] Text Value;
    [Child] Node? Plus;

    znGoodsShortCutToolBarInfo? _moveInfo;

    /// <summary>The amount that is shown when it is the player's own; null for anything else, such as a price.</summary>
    double? _held;

    /// <summary>It shows what the player has, not what something costs.</summary>
    public bool isPurse => _held is not null;

    public znE_GOODS_TYPE type { get; private set; } = znE_GOODS_TYPE.Count;

    /// <summary>Shows what the player has; "Count" hides it.</summary>
    public void SetData(znE_GOODS_TYPE goods)
    {
        var held = goods < znE_GOODS_TYPE.Count ? Player.goodsInfo.GetGoods(goods) : 0;
        SetData(goods, held);
        _held = held;
    }

    /// <summary>Shows an amount, and beside it how much something costs.</summary>
    public void SetData(znE_GOODS_TYPE goods, double value, int cost = 0)
    {
        _held = null;
        Node.Active = goods < znE_GOODS_TYPE.Count;
        if (goods >= znE_GOODS_TYPE.Count) return;
        // A list that opens again takes the pictures out of its cells.
        if (type != goods || Icon.Sprite is null) znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGoodsIcon(goods), Icon);
        type = goods;
        var amount = znGameText.GetCommaString(Math.Truncate(value));
        Value.Value = value >= 0 && cost != 0 ? $"{amount}/{cost}" : amount;
    }

    /// <summary>Makes the icon swell when flying goods arrive. The amount has included them since the player won them.</summary>
    /// <param name="seconds">How long the goods are on their way.</param>
    public void Receive(float seconds)
    {
        Run(C_Swell());

        IEnumerator<Wait> C_Swell()
        {
            yield return Wait.RealSeconds(seconds);
            yield return Wait.For(Tween.Run(0.35f, Ease.OutQuad, part =>
            {
                var swell = 1 + 0.25f * MathF.Sin(MathF.PI * part);
                Icon.Node.Scale = new(swell, swell, 1);
            }, real: true));
        }
    }

    /// <summary>Resets an icon that is hidden while it swells.</summary>
    protected override void Deactivated() => Icon.Node.Scale = Vector3.One;

    /// <summary>Offers a way to more of it, where there is one.</summary>
    public void SetPlus(znE_GOODS_TYPE goods)
    {
        _moveInfo = otherDataList.GetGoodsShortCutToolBarInfo(goods);
        if (Plus) Plus.Active = _moveInfo is not null;
        Value.Node.Rect!.OffsetMax = new(_moveInfo is null ? -16 : -35, 0);
    }

    protected override void Created()
    {
        if (Plus) Plus.Active = false;
    }

    /// <summary>Follows the player's purse.</summary>
    protected override void Update()
    {
        if (_held is { } held && Player.goodsInfo.GetGoods(type) != held) SetData(type);
    }

    [Button("Plus", Optional = true)]
    void Move()
    {
        if (_moveInfo is null) return;
        Ui.AllClosePopup();
        znGameUtil.MoveShortCut(_moveInfo.type, $"{_moveInfo.param1}", $"{_moveInfo.param2}");
    }

    [Button]
    void Tell()
    {
        // Large screens fill themselves over several frames; a quick finger finds nothing here yet.
        if (type < znE_GOODS_TYPE.Count) Ui.CreatePopup(otherDataList.GetGoodsShortCutInfo(type) is null ? "UIItemInfoUI" : "UIItemShortCutUI", type);
    }
}

/// <summary>A row of goods: those that matter on a kind of screen.</summary>
public sealed class znUIGoodsCost
{
    readonly List<znUIGoodsInfo> _goodsInfo = [];
    (znE_GOODS_TYPE Type, double Value) _price;

    /// <summary>Takes the slots "Goods_1", "Goods_2" and so on below a node.</summary>
    public void Init(Node uiObject, int count)
    {
        for (var i = 1; i <= count; i++)
            if (uiObject.Find($"Goods_{i}") is { } slot) _goodsInfo.Add(slot.GetOrAdd<znUIGoodsInfo>());
    }

    /// <summary>The same for the price of a button. While it is too high and the button grey, a press tells how much is missing.</summary>
    public void Init(Button button)
    {
        Init(button.Node, 1);
        // A click on the price is a click on the button.
        button.Node.Find("Goods_1")!.GetOrAdd<Veil>().Catches = false;
        button.Refused += TellMissing;
    }

    /// <summary>Tells the player how much he lacks for the last price.</summary>
    public void TellMissing()
    {
        if (!Player.goodsInfo.CheckGoods(_price.Type, _price.Value)) znGameMessageManager.Instance.SetText(znGameUtil.GetMissingGoods(_price.Type, _price.Value));
    }

    /// <summary>Shows what the player has of each.</summary>
    public void SetData(znE_NEED_GOODS_CONTENTS contents)
    {
        var goods = znGameUtil.GetGoodsList(contents) ?? [];
        for (var i = 0; i < _goodsInfo.Count; i++)
        {
            _goodsInfo[i].SetData(i < goods.Count ? goods[i] : znE_GOODS_TYPE.Count);
            if (i < goods.Count) _goodsInfo[i].SetPlus(goods[i]);
        }
    }

    /// <summary>Shows a price. True when the player can pay it; else its button is to be grey.</summary>
    public bool SetData(znE_NEED_GOODS_CONTENTS contents, int index, double value)
    {
        if (znGameUtil.GetGoodsList(contents) is not { } goods) return false;
        if (index >= goods.Count || index >= _goodsInfo.Count)
        {
            znErrorLog.Print(true, znErrorLog.ERROR_CONTENTS_GOODS, "{0} Goods Index 비정상", index);
            return false;
        }
        _price = (goods[index], value);
        _goodsInfo[index].SetData(goods[index], value);
        return Player.goodsInfo.CheckGoods(goods[index], value);
    }
}
