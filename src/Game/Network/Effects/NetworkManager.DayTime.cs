/*
 * Copies the master's day clock to the other peers. SendDayTime pushes time and speed to one
 * player, while night passing and skipped hours go to all. Each call arrives in the OnRPC_ method
 * of the same name, which applies it to the local LightDayNight, if there is one.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Time-of-day synchronization. The master's clock is authoritative.</summary>
public sealed partial class NetworkManager
{
    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Frequent)]
    public static partial void RPC_RecieveDayTime(Runner runner, PlayerRef target, [InRange(0, 1)] float realtimeCurrent);

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Frequent)]
    public static partial void RPC_RecieveTimeSpeed(Runner runner, PlayerRef target, float timeSpeed);

    /// <summary>Raises the game-time events for skipped hours.</summary>
    [RemoteCall(To.All, From = From.Master, Rate = Rate.Action)]
    public static partial void RPC_ThrowGameTimeEvents(Runner runner, [InRange(0, int.MaxValue)] int current, int interval);

    /// <summary>Starts or ends the fast-forward of all clocks while everyone sleeps.</summary>
    [RemoteCall(To.All, From = From.Master, Rate = Rate.Action)]
    public static partial void RPC_SetNightPassing(Runner runner, bool isPassing, float realtimeCurrent);

    /// <summary>Does nothing unless this peer is the master.</summary>
    public static void SendDayTime(PlayerRef target)
    {
        // The master test comes first, as Instance is dereferenced without a null check after it.
        if (!IsMasterClient || Instance!.Runner is not { } runner || LightDayNight.Instance.OrNull() is not { } clock)
            return;
        RPC_RecieveDayTime(runner, target, clock.realtimeCurrent);
        // With the right time but another speed, the target's clock would drift away again.
        RPC_RecieveTimeSpeed(runner, target, clock.timeSpeed);
    }

    static void OnRPC_RecieveDayTime(float realtimeCurrent)
    {
        if (LightDayNight.Instance.OrNull() is { } clock)
            clock.realtimeCurrent = realtimeCurrent;
        // Comes after the assignment, so that it works with the new time; it runs even without a
        // clock.
        WorldEntity.RaiseDayLight();
    }

    static void OnRPC_RecieveTimeSpeed(float timeSpeed) => LightDayNight.Instance.OrNull()?.timeSpeed = timeSpeed;

    static void OnRPC_SetNightPassing(bool isPassing, float realtimeCurrent)
    {
        // Outside 0 to 1, such as 1.2 or NaN, the whole call is dropped, including isPassing.
        if (realtimeCurrent is >= 0 and <= 1)
            LightDayNight.Instance.OrNull()?.SetNightPassing(isPassing, realtimeCurrent);
    }

    static void OnRPC_ThrowGameTimeEvents(int current, int interval) => LightDayNight.Instance.OrNull()?.PassHours(current, interval);
}
