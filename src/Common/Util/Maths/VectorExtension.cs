namespace Tamberlyn.Common;

public static partial class VectorExtension
{
    /// <summary>Each component rounded down.</summary>
    public static Vector3Int ToV3Int(this Vector3 v) => new((int)MathF.Floor(v.X), (int)MathF.Floor(v.Y), (int)MathF.Floor(v.Z));
}
