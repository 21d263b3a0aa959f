using System.Collections;
using static Tamberlyn.Game.DriveArguments;

namespace Tamberlyn.Game;

/// <summary>
/// Plays for the local player in drives. It reads the game's state to decide what to do, but acts only with keys, mouse movement and clicks,
/// on the default key bindings. Each file holds one skill; a skill that fails throws <see cref="DriveException"/>.
/// </summary>
sealed partial class Autopilot
{
    readonly ViewControl view = new();
    readonly HashSet<Key> heldKeys = [];
    readonly HashSet<int> heldButtons = [];

    static PlayerInterface Hub => Local.playerInterface;

    /// <summary>Runs a command, and releases all keys and buttons when it ends.</summary>
    public static Func<IEnumerator> Command(Func<Autopilot, IEnumerator> act) => () => new Autopilot().Run(act);

    static IEnumerator RunLines(FormattableString lines)
    {
        const float TimeoutSeconds = 20;
        var run = new DriveRun(DriveFile.Parse("autopilot", FormattableString.Invariant(lines)), static (_, _) => { });
        var deadline = Time.Now + TimeoutSeconds;
        for (var steps = run.Execute(); steps.MoveNext();)
            yield return Time.Now < deadline ? steps.Current : throw new DriveException(run.DescribeTimeout(TimeoutSeconds));
        if (run.Error is { } error)
            throw new DriveException(error);
    }

    static float GetHorizontalDistance(Vector3 a, Vector3 b) => float.Hypot(a.X - b.X, a.Z - b.Z);

    IEnumerator Run(Func<Autopilot, IEnumerator> act)
    {
        if (Hub.currentView is not null)
            yield return CloseWindows();
        if (Local.restInBedInteraction.IsResting || Local.sitInChairInteraction.IsInChair)
            yield return RunLines($"click right\nwait 0.3");
        yield return act(this);
        ReleaseAll();
        yield return null;
    }

    void SetKey(Key key, bool isDown)
    {
        if (isDown ? heldKeys.Add(key) : heldKeys.Remove(key))
            Input.FeedKey(key, isDown);
    }

    /// <param name="button">0 is left, 1 right.</param>
    void SetButton(int button, bool isDown)
    {
        if (isDown ? heldButtons.Add(button) : heldButtons.Remove(button))
            Input.FeedButton(button, isDown);
    }

    void ReleaseAll()
    {
        foreach (var key in heldKeys.ToArray())
            SetKey(key, false);
        SetButton(0, false);
        SetButton(1, false);
    }

    /// <param name="failure">The error message if the condition stays false; without one, the wait just ends.</param>
    static IEnumerator WaitUntil(Func<bool> condition, float seconds, string? failure = null)
    {
        for (var deadline = Time.Now + seconds; !condition();)
        {
            FailIfDead();
            yield return null;
            if (Time.Now < deadline)
                continue;
            if (failure is not null)
                throw new DriveException(failure);
            yield break;
        }
    }

    internal static void FailIfDead()
    {
        if (Player.isNetDied)
            throw new DriveException($"the player has died at {PlayerCell}: {string.Join(", ", Hub.deathView.SceneObject.GetAllInChildren<Text>(includeInactive: true).Select(static text => text.Value))}");
    }
}
