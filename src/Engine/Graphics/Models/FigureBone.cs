using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>A bone's rest pose relative to its parent. The position is in blocks; the root's parent index is -1.</summary>
public readonly record struct FigureBone(string Name, int Parent, Vector3 Position, Quaternion Rotation, Vector3 Scale)
{
    internal Matrix4x4 LocalMatrix => Matrix4x4.CreateScale(Scale) * Matrix4x4.CreateFromQuaternion(Rotation) * Matrix4x4.CreateTranslation(Position);
}
