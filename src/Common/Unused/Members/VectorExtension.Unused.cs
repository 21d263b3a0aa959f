namespace Tamberlyn.Common;

public static partial class VectorExtension
{
    public static Vector2Int ToV2Int(this Vector2 v) => new((int)MathF.Floor(v.X), (int)MathF.Floor(v.Y));

    /// <summary>Rounds each component to the nearest integer, midpoints to even.</summary>
    public static Vector3Int ToV3IntConvert(this Vector3 v) => new(Convert.ToInt32(v.X), Convert.ToInt32(v.Y), Convert.ToInt32(v.Z));

    public static Vector3 ToV3(this Vector3Int v) => v;

    public static Vector3 Add(this Vector3 v, float x, float y, float z) => v + new Vector3(x, y, z);

    public static Vector3 Add(this Vector3 v, Vector3 other) => v + other;

    public static Vector3Int Add(this Vector3Int v, int x, int y, int z) => v + new Vector3Int(x, y, z);

    public static Vector3 SetX(this Vector3 v, float value) => v with { X = value };

    public static Vector3 SetY(this Vector3 v, float value) => v with { Y = value };

    public static Vector3 SetZ(this Vector3 v, float value) => v with { Z = value };

    public static string ToStr(this Vector3 v) => $"{v.X}:{v.Y}:{v.Z}";

    /// <summary>Clamps each component. If a min exceeds its max, the min is tested first.</summary>
    public static Vector3Int Clamp(this Vector3Int v, int xMin, int yMin, int zMin, int xMax, int yMax, int zMax)
    {
        return new(ClampComponent(v.X, xMin, xMax), ClampComponent(v.Y, yMin, yMax), ClampComponent(v.Z, zMin, zMax));

        static int ClampComponent(int value, int min, int max) => value < min ? min : value > max ? max : value;
    }

    /// <summary>Calls the action for each cell of a grid of this size.</summary>
    public static void For2(this Vector2Int n, Action<int, int>? action) => ArrayUtil.ForRange2(0, n.X, 0, n.Y, action);

    public static void For3(this Vector3Int n, Action<int, int, int>? action) => ArrayUtil.ForRange3(0, n.X, 0, n.Y, 0, n.Z, action);

    public static void SetFast(this ref Vector3Int v, int x, int y, int z) => v = new(x, y, z);
}
