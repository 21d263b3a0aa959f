namespace Tamberlyn.Engine;

/// <summary>
/// A figure's animation clips and the rules that select which state plays.
/// </summary>
/// <remarks>
/// In each layer, the first rule whose conditions are all met selects the state. A rule with <c>on</c> waits for a trigger and plays its state once.
/// Later layers override earlier ones, but only for bones that their clips animate. Every clip is also a state of the same name.
/// <code>
/// clips:
///   idle: {...}
/// layers:
///   - states:
///       Walk: {clip: walk, speed: 1.2, speedBy: Speed, tag: Move}
///     rules:
///       - {state: Hello, on: Wave}
///       - {state: Walk, if: [IsWalking, not IsFlying, Speed > 0.1], fade: 0.2}
///       - {state: idle}
/// </code>
/// </remarks>
public sealed class AnimatorController : EngineObject
{
    readonly Dictionary<string, AnimationClip> clips = [];

    AnimatorController(DataNode file)
    {
        foreach (var (name, node) in (file["clips"] ?? throw file.Error("there are no clips")).Entries)
            clips[name] = new AnimationClip(name, node);
        Layers = [.. (file["layers"]?.Items ?? []).Select(node => new AnimatorLayer(node, clips))];
    }

    public IReadOnlyCollection<AnimationClip> Clips => clips.Values;

    internal IReadOnlyList<AnimatorLayer> Layers { get; }

    public static AnimatorController? Load(string path) => Assets.FindFile(path, ".yaml") is { } file ? Read(DataNode.Load(file)) : null;

    public static AnimatorController Read(DataNode file) => new(file);
}
