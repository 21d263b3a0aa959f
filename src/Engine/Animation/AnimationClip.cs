using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// How bones move over time. Bones that a clip doesn't name stay free for other clips.
/// </summary>
/// <remarks>
/// In a data file turns are degrees and moves are pixels, each added to the bone's rest:
/// <code>
/// walk:
///   length: 0.8
///   loop: true
///   bones:
///     LeftLeg: {turn: {0: [35, 0, 0], 0.4: [-35, 0, 0]}}
///     Body: {move: {0: [0, 0, 0], 0.2: [0, 1, 0]}}
/// </code>
/// </remarks>
public sealed class AnimationClip : EngineObject
{
    const float PixelsPerBlock = 32;
    readonly List<AnimationTrack> tracks = [];

    internal AnimationClip(string name, DataNode node)
    {
        Name = name;
        IsLooping = node["loop"]?.Bool() ?? false;
        var bones = node["bones"] ?? throw node.Error("the clip moves no bones");
        foreach (var (bone, moves) in bones.Entries)
            foreach (var (kind, keys) in moves.Entries)
                tracks.Add(new AnimationTrack(bone, IsTurn(kind, keys), keys, kind == "move" ? 1 / PixelsPerBlock : 1));
        Length = node["length"]?.Float() ?? tracks.Max(static track => track.End);
        if (!(Length > 0))
            throw node.Error("the clip has no length");
    }

    /// <summary>Seconds.</summary>
    public float Length { get; }

    public bool IsLooping { get; }

    /// <summary>Writes the clip's bones into a pose; a weight below 1 blends with what is there.</summary>
    internal void Apply(Pose pose, float time, float weight)
    {
        time = IsLooping ? time - MathF.Floor(time / Length) * Length : Math.Clamp(time, 0, Length);
        foreach (var track in tracks)
            if (pose.Find(track.Bone) is >= 0 and var bone)
                pose.Blend(bone, track.IsTurn, track.Sample(time, IsLooping ? Length : 0), weight);
    }

    static bool IsTurn(string kind, DataNode keys) => kind switch
    {
        "turn" => true,
        "move" => false,
        _ => throw keys.Error($"a bone can 'turn' and 'move', not '{kind}'"),
    };
}
