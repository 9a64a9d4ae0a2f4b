namespace Wardens.Game;

/// <summary>Checks every full minute, and as soon as the machine wakes, whether a reset has come due.</summary>
sealed class znTimerInfoPoller
{
    const double Minute = 60;

    double _elapseTime = Minute - znGameUtil.GetServerTime().Second;

    /// <summary>Runs each frame, with the real seconds since the last one.</summary>
    public void Update(double seconds)
    {
        _elapseTime -= seconds;
        if (_elapseTime > 0) return;
        _elapseTime = Minute;
        znWPGetTimerInfosPacket2.Request(false);
    }

    /// <summary>Makes the next check due in this frame.</summary>
    public void CheckThisFrame() => _elapseTime = 0;
}
