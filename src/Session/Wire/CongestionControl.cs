using System.Diagnostics;
using LiteNetLib;

namespace Tamberlyn.Session;

/// <summary>
/// Limits one connection's fragments in flight to what the link carries. The transport has no congestion control: it sends whatever it is given
/// and resends it after a fixed delay. Once per round trip, the window grows, or shrinks if the delay has risen or many fragments were resent.
/// A little random loss, as on wireless links, is not taken for congestion. Thread-safe.
/// </summary>
sealed class CongestionControl
{
    const int MinWindow = 16;
    const int InitialWindow = 32;
    const int MaxWindow = 512;
    const int WindowIncrease = 16;
    const double WindowDecrease = 0.7;

    /// <summary>Seconds by which a round trip may exceed the shortest one. Above the server's update interval, which delays acknowledgements.</summary>
    const double MaxQueueDelay = 0.07;
    const double MaxResentShare = 0.3;

    /// <summary>During a transfer, a packet is resent after two round trips plus this many seconds.</summary>
    const double ResendMargin = 0.25;
    const double MaxResendDelay = 2;

    /// <summary>Longer than any usable round trip, so that the first round is not taken for lost.</summary>
    const double InitialResendDelay = 1;

    readonly NetPeer peer;
    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly Lock gate = new();
    int window = InitialWindow;
    int inFlight;
    bool isSlowStart = true;
    double minRtt = double.MaxValue;
    double resendDelay = InitialResendDelay;
    double lastProgressTime;
    Round round = new(0);

    public CongestionControl(NetPeer peer)
    {
        this.peer = peer;
        peer.ResetResendDelay();
    }

    public bool CanSend => Volatile.Read(ref inFlight) < Volatile.Read(ref window);

    public void Send(ReadOnlySpan<byte> packet, int sequence)
    {
        var now = clock.Elapsed.TotalSeconds;
        lock (gate)
        {
            if (inFlight++ == 0)
            {
                lastProgressTime = now;
                peer.SetResendDelay(resendDelay);
            }
            round.WasWindowFull |= inFlight >= window;
        }
        peer.SendWithDeliveryEvent(packet, ServerConnection.FragmentChannel(sequence), DeliveryMethod.ReliableUnordered, userData: now);
    }

    /// <param name="userData">The send time that <see cref="Send"/> attached to the fragment.</param>
    public void OnDelivered(object userData)
    {
        lock (gate)
        {
            var (sendTime, now) = ((double)userData, clock.Elapsed.TotalSeconds);
            lastProgressTime = now;
            round.MinRtt = Math.Min(round.MinRtt, now - sendTime);
            round.Delivered++;
            if (now - sendTime > resendDelay)
                round.Resent++;
            if (sendTime >= round.StartTime && round.Delivered >= MinWindow)
                FinishRound(now);
            if (--inFlight == 0)
                peer.ResetResendDelay();
        }
    }

    /// <summary>Backs off while nothing is acknowledged, so that a stalled receiver is not sent the whole window again and again.</summary>
    public void Update()
    {
        lock (gate)
        {
            var now = clock.Elapsed.TotalSeconds;
            if (inFlight == 0 || now - lastProgressTime < resendDelay * 1.5)
                return;
            lastProgressTime = now;
            ShrinkWindow();
            SetResendDelay(resendDelay * 2);
        }
    }

    void FinishRound(double now)
    {
        minRtt = Math.Min(minRtt, round.MinRtt);
        if (round.MinRtt > minRtt + MaxQueueDelay || round.Resent > round.Delivered * MaxResentShare)
        {
            // The delay at the smallest window is not our own doing: the route has changed.
            if (window == MinWindow)
                minRtt = round.MinRtt;
            ShrinkWindow();
        }
        else if (round.WasWindowFull)
            window = Math.Min(isSlowStart ? window * 2 : window + WindowIncrease, MaxWindow);
        SetResendDelay(2 * round.MinRtt + ResendMargin);
        round = new Round(now);
    }

    void ShrinkWindow()
    {
        isSlowStart = false;
        window = Math.Max((int)(window * WindowDecrease), MinWindow);
    }

    void SetResendDelay(double seconds) => peer.SetResendDelay(resendDelay = Math.Min(seconds, MaxResendDelay));

    /// <summary>The deliveries of one round trip. Times are in seconds.</summary>
    record struct Round(double StartTime, double MinRtt = double.MaxValue, int Delivered = 0, int Resent = 0, bool WasWindowFull = false);
}
