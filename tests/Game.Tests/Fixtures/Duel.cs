using System.Diagnostics;

namespace Tamberlyn.Game.Tests;

/// <summary>A fight that the test's player leads with the hit button, always aiming at the enemy.</summary>
/// <param name="presses">Whether the player walks into the enemy, instead of standing still.</param>
/// <param name="isRealTime">Frames last as long as they take. Needed beside other processes, whose clocks don't follow the test's.</param>
sealed class Duel(Agent enemy, bool presses, bool isRealTime = false)
{
    const float MaxSeconds = 120;

    static readonly TimeSpan frame = TimeSpan.FromSeconds(1 / 30.0);

    /// <summary>Fights until one side is dead. Returns the player's health.</summary>
    public int Run()
    {
        var player = LocalPlayer.Instance!;
        Input.FeedKey(Key.W, presses);
        var end = Time.Now + MaxSeconds;
        for (var last = Stopwatch.GetTimestamp(); !enemy.isDead && !player.Entity.stateData.IsDead && Time.Now < end;)
        {
            AimAt(player, enemy.Center);
            // A hit on the ground locks the hold to mining, so the player lets go where it would miss.
            Input.FeedButton(0, player.Actions.interaction != PlayerActions.Interaction.Mining && player.Actions.GetHitInfo(new Ray(player.Entity.EyePosition, Vector3.Normalize(enemy.Center - player.Entity.EyePosition))).isHitEntity);
            if (!isRealTime)
            {
                FrameLoop.Run(frame.TotalSeconds);
                continue;
            }
            if (frame - Stopwatch.GetElapsedTime(last) is { Ticks: > 0 } rest)
                Thread.Sleep(rest);
            var now = Stopwatch.GetTimestamp();
            FrameLoop.Run(Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
        }
        Input.FeedButton(0, false);
        Input.FeedKey(Key.W, false);
        return player.Entity.stateData.health;
    }

    static void AimAt(LocalPlayer player, Vector3 target)
    {
        var offset = target - player.Entity.EyePosition;
        player.ForceRotate(float.RadiansToDegrees(MathF.Atan2(offset.X, offset.Z)), float.RadiansToDegrees(MathF.Asin(offset.Y / offset.Length())));
    }
}
