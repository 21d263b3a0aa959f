namespace Tamberlyn.Engine;

/// <summary>
/// Keyframed bone animation, relative to the rest pose. Tracks find their bones by name, so one clip serves every figure of a body plan.
/// assets/Models/Figures/README.md describes the file format.
/// </summary>
public sealed class AnimationClip : EngineObject
{
    internal AnimationClip(string name, InheritedNode node)
    {
        node.CheckKeys("length", "loop", "bones");
        Name = name;
        IsLooping = node["loop"]?.Bool() ?? false;
        var bones = node.GetEntries("bones").Where(static bone => !bone.Node.IsRemoved).ToList();
        Tracks = [.. bones.SelectMany(bone => ReadTracks(bone.Name, bone.Node, bones))];
        if (Tracks.Length == 0)
            throw node.Error("the clip animates no bones");
        Length = node["length"]?.Float() ?? Tracks.Max(static track => track.EndTime);
        if (!(Length > 0))
            throw node.Error("the clip has no length");
        if (Array.Find(Tracks, track => track.EndTime > Length) is { } tooLong)
            throw tooLong.Source.Error($"the key at {tooLong.EndTime} s is past the end of the clip");
    }

    /// <summary>Duration in seconds.</summary>
    public float Length { get; }

    public bool IsLooping { get; }

    internal AnimationTrack[] Tracks { get; }

    /// <summary>Puts a figure into the clip's pose at a time in seconds, for still poses. An enabled animator overwrites it.</summary>
    public void Sample(Figure figure, float time)
    {
        var rig = new Rig(figure);
        var pose = new Pose(rig);
        Apply(pose, time, 1);
        rig.Apply(pose, allBones: true);
    }

    /// <summary>Samples the clip into a pose. A weight below 1 blends with the pose's current values.</summary>
    internal void Apply(Pose pose, float time, float weight)
    {
        var bones = pose.Rig.Bind(this);
        for (var i = 0; i < Tracks.Length; i++)
            if (bones[i] >= 0)
                pose.Blend(bones[i], Tracks[i].Channel, Tracks[i].Sample(time, Length, IsLooping), weight);
    }

    List<AnimationTrack> ReadTracks(string bone, InheritedNode node, List<(string Name, InheritedNode Node)> bones)
    {
        node.CheckKeys("position", "rotation", "scale", "interpolation", "mirror", "phase");
        var phase = node["phase"]?.Float() ?? 0;
        if (phase != 0 && !IsLooping)
            throw node["phase"]!.Error("only a looping clip can have a 'phase'");
        var mirrored = node["mirror"] is not { } source ? null
            : bones.Find(other => other.Name == source.Text && other.Node["mirror"] is null).Node ?? throw source.Error($"'{source.Text}' has no keys in this clip to mirror");
        var isLinear = (node["interpolation"] ?? mirrored?["interpolation"]) is { } mode && mode.Text switch
        {
            "linear" => true,
            "smooth" => false,
            _ => throw mode.Error($"the interpolation is 'smooth' or 'linear', not '{mode.Text}'"),
        };
        List<AnimationTrack> tracks = [];
        foreach (var channel in Enum.GetValues<AnimationChannel>())
        {
            var key = channel.ToString().ToLowerInvariant();
            if (node[key] is { } keys)
                tracks.Add(new AnimationTrack(bone, channel, keys, isMirrored: false) { Source = keys, Phase = phase, IsLinear = isLinear });
            else if (mirrored?[key] is { } mirroredKeys)
                tracks.Add(new AnimationTrack(bone, channel, mirroredKeys, isMirrored: true) { Source = node["mirror"]!, Phase = phase, IsLinear = isLinear });
        }
        return tracks;
    }
}
