namespace Tamberlyn.Engine;

/// <summary>Playback state of one layer of one animator.</summary>
sealed class AnimatorPlayer(AnimatorLayer layer)
{
    AnimatorState? current;
    AnimatorState? wanted;
    AnimatorState? previous;
    Pose? shown;
    Pose? from;
    float time;
    float previousTime;
    float fade = 1;
    float fadeLength;
    bool isOnce;

    public AnimatorLayer Layer => layer;

    public void Play(AnimatorState state, float seconds, float normalizedTime)
    {
        Change(state, seconds);
        time = normalizedTime * state.Clip.Length;
        isOnce = true;
    }

    public AnimatorStateInfo GetInfo(Animator owner) => current is null ? default
        : new(current.Name, current.Tag, current.Clip.Length, current.Speed, Multiplier(owner, current), time / current.Clip.Length);

    public void Advance(Animator owner, Pose pose, float seconds, bool isBase)
    {
        Choose(owner);
        time += seconds * SpeedOf(owner, current);
        previousTime += seconds * SpeedOf(owner, previous);
        fade = fadeLength > 0 ? Math.Min(fade + seconds / fadeLength, 1) : 1;
        if (isBase)
            ApplyBase(pose);
        else
            ApplyOver(pose);
    }

    void Choose(Animator owner)
    {
        AnimatorRule? choice = null;
        foreach (var rule in layer.Rules)
        {
            if (!Holds(rule, owner))
                continue;
            if (rule.Trigger is null)
            {
                choice = rule;
                break;
            }
            if (!owner.Takes(rule.Trigger))
                continue;
            Play(rule.State, rule.Fade, 0);
            return;
        }
        var hasEnded = isOnce && current is { Clip.IsLooping: false } && time >= current.Clip.Length;
        if (choice?.State == wanted && !hasEnded)
            return;
        wanted = choice?.State;
        if (current != wanted || hasEnded)
            Change(wanted, choice?.Fade ?? 0.15f);
        isOnce = false;
    }

    static bool Holds(AnimatorRule rule, Animator owner)
    {
        foreach (var condition in rule.Conditions)
            if (!condition.Holds(owner.GetFloat(condition.Parameter)))
                return false;
        return true;
    }

    void Change(AnimatorState? state, float seconds)
    {
        (previous, previousTime) = (current, time);
        (current, time) = (state, 0);
        (fade, fadeLength) = (0, seconds);
        // Fade from the last applied pose, so that interrupting another cross-fade doesn't pop.
        if (shown is null)
            return;
        from ??= new Pose(shown);
        shown.CopyTo(from);
    }

    /// <summary>The base layer owns all bones, so it cross-fades from a snapshot of the whole previous pose.</summary>
    void ApplyBase(Pose pose)
    {
        current?.Clip.Apply(pose, time, 1);
        if (fade < 1 && from is not null)
            pose.Blend(from, 1 - Smooth(fade));
        shown ??= new Pose(pose);
        pose.CopyTo(shown);
    }

    /// <summary>Higher layers fade their clips in and out over the pose of the layers below.</summary>
    void ApplyOver(Pose pose)
    {
        if (fade < 1)
            previous?.Clip.Apply(pose, previousTime, 1 - Smooth(fade));
        current?.Clip.Apply(pose, time, Smooth(fade));
    }

    static float Smooth(float t) => t * t * (3 - 2 * t);

    static float SpeedOf(Animator owner, AnimatorState? state) => state is null ? 0 : state.Speed * Multiplier(owner, state);

    static float Multiplier(Animator owner, AnimatorState state) => state.SpeedBy is { } parameter ? owner.GetFloat(parameter) : 1;
}
