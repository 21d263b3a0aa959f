using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The transforms that one animator moves, with their rest pose.</summary>
sealed class Rig
{
    readonly Transform[] bones;
    readonly FigureBone[] rest;
    readonly bool[] isAnimated;
    readonly float motionScale = 1;
    readonly Dictionary<AnimationClip, int[]> bindings = [];

    public Rig(Figure figure)
    {
        (bones, rest, motionScale) = ([.. figure.Bones], [.. figure.Model.Bones], figure.Model.MotionScale);
        isAnimated = new bool[bones.Length];
    }

    /// <summary>For objects that are not figures: all descendants are bones, and their current local transforms are the rest pose.</summary>
    public Rig(Transform root)
    {
        bones = [.. root.SelfAndDescendants().Skip(1)];
        rest = Array.ConvertAll(bones, static bone => new FigureBone(bone.SceneObject.Name, -1, bone.LocalPosition, bone.LocalRotation, bone.LocalScale));
        isAnimated = new bool[bones.Length];
    }

    public int BoneCount => bones.Length;

    /// <summary>The bone index for each track of a clip, or -1 where the rig lacks the bone.</summary>
    public int[] Bind(AnimationClip clip) => bindings.TryGetValue(clip, out var indices) ? indices : bindings[clip] = CreateBinding(clip);

    /// <summary>Writes a pose to the bones that a clip has animated so far. The others, such as attachments, are left to game code.</summary>
    public void Apply(Pose pose, bool allBones = false)
    {
        for (var i = 0; i < bones.Length; i++)
        {
            if (!(allBones || isAnimated[i]) || !bones[i].SceneObject.Exists())
                continue;
            ref readonly var offset = ref pose[i];
            bones[i].LocalPosition = rest[i].Position + offset.Position * motionScale;
            bones[i].LocalRotation = Quaternion.Normalize(rest[i].Rotation * offset.Rotation);
            bones[i].LocalScale = rest[i].Scale * offset.Scale;
        }
    }

    int[] CreateBinding(AnimationClip clip)
    {
        var indices = Array.ConvertAll(clip.Tracks, track => Array.FindIndex(rest, bone => bone.Name == track.Bone));
        foreach (var index in indices)
            if (index >= 0)
                isAnimated[index] = true;
        return indices;
    }
}
