namespace Tamberlyn.Engine;

/// <summary>One set of states and the rules that choose among them.</summary>
sealed class AnimatorLayer
{
    readonly Dictionary<string, AnimatorState> states = [];

    public AnimatorLayer(DataNode node, Dictionary<string, AnimationClip> clips)
    {
        foreach (var clip in clips.Values)
            states[clip.Name] = new AnimatorState(clip.Name, clip, 1, null, "");
        foreach (var (name, state) in node["states"]?.Entries ?? [])
        {
            var clip = state["clip"] ?? throw state.Error("a state needs its clip");
            states[name] = new AnimatorState(name, clips.GetValueOrDefault(clip.Text) ?? throw clip.Error($"there is no clip '{clip.Text}'"),
                state["speed"]?.Float() ?? 1, state["speedBy"]?.Text, state["tag"]?.Text ?? "");
        }
        Rules = [.. (node["rules"]?.Items ?? []).Select(ReadRule)];
    }

    public AnimatorRule[] Rules { get; }

    public AnimatorState? FindState(string name) => states.GetValueOrDefault(name);

    AnimatorRule ReadRule(DataNode node)
    {
        var state = node["state"] ?? throw node.Error("a rule needs its state");
        return new AnimatorRule(FindState(state.Text) ?? throw state.Error($"there is no state '{state.Text}'"),
            node["on"]?.Text, node["fade"]?.Float() ?? 0.15f, [.. (node["if"]?.Items ?? []).Select(AnimatorCondition.Read)]);
    }
}

/// <summary>A clip and its playback speed, optionally multiplied by a parameter.</summary>
sealed record AnimatorState(string Name, AnimationClip Clip, float Speed, string? SpeedParameter, string Tag);

/// <summary>The trigger and conditions that switch a layer to a state, and the cross-fade duration.</summary>
sealed record AnimatorRule(AnimatorState State, string? Trigger, float FadeSeconds, AnimatorCondition[] Conditions);
