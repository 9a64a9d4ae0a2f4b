namespace Wardens.Game;

/// <summary>The tabs of a screen, which hears the player's choice as a click on the name of the tab.</summary>
public sealed class znUITabButtons : Component
{
    ToggleGroup _group = null!;

    /// <summary>The place of the tab that is on.</summary>
    public int select => _group.Index;

    public IReadOnlyList<Toggle> tabs => _group.Toggles;

    /// <summary>The place of a tab, or -1.</summary>
    public int IndexOf(string name) => tabs.ToList().FindIndex(tab => tab.Node.Name == name);

    /// <summary>Leads the clicks on all tabs to a screen.</summary>
    public void EventBind(Widget goUI)
    {
        foreach (var tab in tabs) znUIEventButton.EventBind(goUI, tab.Node);
    }

    /// <summary>Shows one tab for each name. Missing ones are copies of the first.</summary>
    public void EventBind(Widget goUI, IReadOnlyList<string> btnNames, IReadOnlyList<string> labels)
    {
        var all = tabs;
        for (var i = 0; i < Math.Max(all.Count, btnNames.Count); i++)
        {
            var tab = i < all.Count ? all[i].Node : all[0].Node.Clone(all[0].Node.Parent);
            tab.Active = i < btnNames.Count;
            if (i >= btnNames.Count) continue;
            tab.Name = btnNames[i];
            znUIEventButton.EventBind(goUI, tab, gameText: labels[i]);
        }
    }

    /// <summary>Lights a tab, and brings it into sight where they scroll.</summary>
    public void Select(int index)
    {
        _group.Choose(index);
        if (index < 0 || index >= tabs.Count) return;
        for (var above = Node.Parent; above; above = above.Parent)
            if (above.Get<ScrollView>() is { } view) view.Reveal(tabs[index].Node.Rect!, 0.2f);
    }

    protected override void Created() => _group = Node.GetOrAdd<ToggleGroup>();
}
