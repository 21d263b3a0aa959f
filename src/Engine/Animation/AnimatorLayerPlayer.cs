namespace Tamberlyn.Engine;

/// <summary>Playback state of one layer of one animator.</summary>
sealed class AnimatorLayerPlayer(AnimatorLayer layer)
{
    AnimatorState? current;
    AnimatorState? selected;
    AnimatorState? previous;
    Pose? lastPose;
    Pose? fadeSource;
    float time;
    float previousTime;
    float fadeProgress = 1;
    float fadeSeconds;
    bool isOneShot;
    bool hasEvaluatedRules;

    public AnimatorLayer Layer => layer;

    public void Play(AnimatorState state, float seconds, float normalizedTime)
    {
        StartTransition(state, seconds);
        time = normalizedTime * state.Clip.Length;
        isOneShot = true;
    }

    public AnimatorStateInfo GetInfo(Animator owner) => current is null ? default
        : new(current.Name, current.Tag, current.Clip.Length, current.Speed, Multiplier(owner, current), time / current.Clip.Length);

    public void Advance(Animator owner, float seconds)
    {
        EvaluateRules(owner);
        time += seconds * SpeedOf(owner, current);
        previousTime += seconds * SpeedOf(owner, previous);
        fadeProgress = fadeSeconds > 0 ? Math.Min(fadeProgress + seconds / fadeSeconds, 1) : 1;
    }

    void EvaluateRules(Animator owner)
    {
        AnimatorRule? matchedRule = null;
        foreach (var rule in layer.Rules)
        {
            if (!AreConditionsMet(rule, owner))
                continue;
            if (rule.Trigger is null)
            {
                matchedRule = rule;
                break;
            }
            if (!owner.ConsumeTrigger(rule.Trigger))
                continue;
            Play(rule.State, rule.FadeSeconds, 0);
            return;
        }
        // The first selection is not a change, so it must not replace a state that was played before the first update.
        if (!hasEvaluatedRules && isOneShot && matchedRule is not { Interrupts: true })
            selected = matchedRule?.State;
        hasEvaluatedRules = true;
        if (current is { PlaysToEnd: true } && time < current.Clip.Length && matchedRule is not { Interrupts: true })
            return;
        var hasEnded = isOneShot && current is { Clip.IsLooping: false } && time >= current.Clip.Length;
        if (matchedRule?.State == selected && !hasEnded)
            return;
        selected = matchedRule?.State;
        if (current != selected || hasEnded)
            StartTransition(selected, matchedRule?.FadeSeconds ?? AnimatorLayer.DefaultFadeSeconds);
        isOneShot = false;
    }

    static bool AreConditionsMet(AnimatorRule rule, Animator owner)
    {
        foreach (var condition in rule.Conditions)
            if (!condition.IsMet(owner.GetFloat(condition.Parameter)))
                return false;
        return true;
    }

    void StartTransition(AnimatorState? state, float seconds)
    {
        (previous, previousTime) = (current, time);
        (current, time) = (state, 0);
        (fadeProgress, fadeSeconds) = (0, seconds);
        // Fade from the last applied pose, so that interrupting another cross-fade doesn't pop.
        if (lastPose is null)
            return;
        fadeSource ??= new Pose(lastPose.Rig);
        lastPose.CopyTo(fadeSource);
    }

    /// <summary>The base layer owns all bones, so it cross-fades from a snapshot of the whole previous pose.</summary>
    public void ApplyBase(Pose pose)
    {
        current?.Clip.Apply(pose, time, 1);
        if (fadeProgress < 1 && fadeSource is not null)
            pose.Blend(fadeSource, 1 - SmoothStep(fadeProgress));
        lastPose ??= new Pose(pose.Rig);
        pose.CopyTo(lastPose);
    }

    /// <summary>Higher layers fade their clips in and out over the pose of the layers below.</summary>
    public void ApplyOverride(Pose pose)
    {
        if (fadeProgress < 1)
            previous?.Clip.Apply(pose, previousTime, 1 - SmoothStep(fadeProgress));
        current?.Clip.Apply(pose, time, SmoothStep(fadeProgress));
    }

    static float SmoothStep(float t) => t * t * (3 - 2 * t);

    static float SpeedOf(Animator owner, AnimatorState? state) => state is null ? 0 : state.Speed * Multiplier(owner, state);

    static float Multiplier(Animator owner, AnimatorState state) => state.SpeedParameter is { } parameter ? owner.GetFloat(parameter) : 1;
}
