namespace Wardens.Game;

/// <summary>Where milestones would be reported to a service for advertising. There is none: the calls mark the places.</summary>
public sealed class znAnalyticsTracker : znSingleton<znAnalyticsTracker>
{
    public void TraceADGacha(int gachaType)
    {
    }

    public void TraceShopGacha(int gachaType)
    {
    }
}
