namespace Tamberlyn.Engine;

/// <summary>One set of states and the rules that choose among them.</summary>
sealed class AnimatorLayer
{
    public const float DefaultFadeSeconds = 0.15f;

    readonly Dictionary<string, AnimatorState> states = [];

    public AnimatorLayer(InheritedNode node, Dictionary<string, AnimationClip> clips)
    {
        node.CheckKeys("states", "rules");
        foreach (var clip in clips.Values)
            states[clip.Name] = new AnimatorState(clip.Name, clip);
        foreach (var (name, state) in node.GetEntries("states"))
            if (!state.IsRemoved)
                states[name] = ReadState(name, state, clips);
        Rules = [.. (node["rules"]?.Items ?? []).Select(ReadRule)];
    }

    AnimatorLayer() => Rules = [];

    /// <summary>A layer without states, for animators that only play clips given at run time.</summary>
    public static AnimatorLayer Empty { get; } = new();

    public AnimatorRule[] Rules { get; }

    public IEnumerable<AnimatorState> States => states.Values;

    public AnimatorState? FindState(string name) => states.GetValueOrDefault(name);

    static AnimatorState ReadState(string name, InheritedNode node, Dictionary<string, AnimationClip> clips)
    {
        node.CheckKeys("clip", "speed", "speedBy", "tag", "playToEnd");
        var clipName = node["clip"] ?? throw node.Error("a state needs its clip");
        var clip = clips.GetValueOrDefault(clipName.Text) ?? throw clipName.Error($"there is no clip '{clipName.Text}'");
        var playsToEnd = node["playToEnd"]?.Bool() ?? false;
        if (playsToEnd && clip.IsLooping)
            throw node.Error($"'playToEnd' needs a clip that ends, but '{clip.Name}' loops");
        return new AnimatorState(name, clip, node["speed"]?.Float() ?? 1, node["speedBy"]?.Text, node["tag"]?.Text ?? "", playsToEnd);
    }

    AnimatorRule ReadRule(DataNode node)
    {
        node.CheckKeys("state", "on", "if", "fade", "interrupt");
        var state = node["state"] ?? throw node.Error("a rule needs its state");
        return new AnimatorRule(FindState(state.Text) ?? throw state.Error($"there is no state '{state.Text}'"), node["on"]?.Text,
            node["fade"]?.Float() ?? DefaultFadeSeconds, [.. (node["if"]?.Items ?? []).Select(AnimatorCondition.Read)], node["interrupt"]?.Bool() ?? false);
    }
}

/// <summary>A clip and its playback speed, optionally multiplied by a parameter. While a state that plays to its end runs, only triggers and interrupting rules replace it.</summary>
sealed record AnimatorState(string Name, AnimationClip Clip, float Speed = 1, string? SpeedParameter = null, string Tag = "", bool PlaysToEnd = false);

/// <summary>The trigger and conditions that switch a layer to a state, and the cross-fade duration.</summary>
sealed record AnimatorRule(AnimatorState State, string? Trigger, float FadeSeconds, AnimatorCondition[] Conditions, bool Interrupts);
