using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Positions, rotations and scales of a rig's bones, relative to the rest pose.</summary>
sealed class Pose
{
    readonly BoneOffset[] offsets;

    public Pose(Rig rig)
    {
        Rig = rig;
        offsets = new BoneOffset[rig.BoneCount];
        ResetToRest();
    }

    public Rig Rig { get; }

    public ref readonly BoneOffset this[int bone] => ref offsets[bone];

    public void ResetToRest() => Array.Fill(offsets, new BoneOffset { Rotation = Quaternion.Identity, Scale = Vector3.One });

    public void Blend(int bone, AnimationChannel channel, Vector3 value, float weight)
    {
        ref var offset = ref offsets[bone];
        if (channel == AnimationChannel.Position)
            offset.Position = Vector3.Lerp(offset.Position, value, weight);
        else if (channel == AnimationChannel.Scale)
            offset.Scale = Vector3.Lerp(offset.Scale, value, weight);
        else
            offset.Rotation = weight >= 1 ? Angles.FromEuler(value) : Quaternion.Slerp(offset.Rotation, Angles.FromEuler(value), weight);
    }

    /// <summary>Blends towards another pose of the same rig.</summary>
    public void Blend(Pose other, float weight)
    {
        for (var i = 0; i < offsets.Length; i++)
        {
            ref var offset = ref offsets[i];
            offset.Position = Vector3.Lerp(offset.Position, other[i].Position, weight);
            offset.Rotation = Quaternion.Slerp(offset.Rotation, other[i].Rotation, weight);
            offset.Scale = Vector3.Lerp(offset.Scale, other[i].Scale, weight);
        }
    }

    public void CopyTo(Pose other) => offsets.CopyTo(other.offsets, 0);

    public struct BoneOffset
    {
        public Vector3 Position, Scale;
        public Quaternion Rotation;
    }
}
