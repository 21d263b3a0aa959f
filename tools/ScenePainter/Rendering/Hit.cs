using System.Numerics;

namespace Tamberlyn.Tools.ScenePainter.Rendering;

/// <summary>A filled cell on a ray's way, and the face through which the ray came in; −1 where it began.</summary>
readonly record struct Hit(int X, int Y, int Z, int Face, float Distance, byte Block)
{
    /// <summary>Faces in the order +x, −x, +y, −y, +z, −z.</summary>
    public static Vector3 NormalOf(int face) => face switch
    {
        0 => Vector3.UnitX, 1 => -Vector3.UnitX, 2 => Vector3.UnitY, 3 => -Vector3.UnitY, 4 => Vector3.UnitZ, _ => -Vector3.UnitZ,
    };
}
