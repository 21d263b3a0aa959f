using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Keyframed bone animation. Bones without a track are left to other clips.
/// </summary>
/// <remarks>
/// In the data file, <c>turn</c> is a rotation in degrees and <c>move</c> a translation in pixels, both relative to the rest pose:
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
        foreach (var (bone, channels) in bones.Entries)
            foreach (var (kind, keys) in channels.Entries)
                tracks.Add(new AnimationTrack(bone, IsRotation(kind, keys), keys, kind == "move" ? 1 / PixelsPerBlock : 1));
        Length = node["length"]?.Float() ?? tracks.Max(static track => track.EndTime);
        if (!(Length > 0))
            throw node.Error("the clip has no length");
    }

    /// <summary>Duration in seconds.</summary>
    public float Length { get; }

    public bool IsLooping { get; }

    /// <summary>Samples the clip into a pose. A weight below 1 blends with the pose's current values.</summary>
    internal void Apply(Pose pose, float time, float weight)
    {
        time = IsLooping ? time - MathF.Floor(time / Length) * Length : Math.Clamp(time, 0, Length);
        foreach (var track in tracks)
            if (pose.FindBone(track.Bone) is >= 0 and var bone)
                pose.Blend(bone, track.IsRotation, track.Sample(time, IsLooping ? Length : 0), weight);
    }

    static bool IsRotation(string kind, DataNode keys) => kind switch
    {
        "turn" => true,
        "move" => false,
        _ => throw keys.Error($"a bone can 'turn' and 'move', not '{kind}'"),
    };
}
