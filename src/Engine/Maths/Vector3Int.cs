using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>An integer vector: a cell position, size or direction.</summary>
public readonly record struct Vector3Int(int X, int Y, int Z)
{
    public static readonly Vector3Int Zero = default;
    public static readonly Vector3Int One = new(1, 1, 1);
    public static readonly Vector3Int Up = new(0, 1, 0);
    public static readonly Vector3Int Down = new(0, -1, 0);
    public static readonly Vector3Int Left = new(-1, 0, 0);
    public static readonly Vector3Int Right = new(1, 0, 0);
    public static readonly Vector3Int Forward = new(0, 0, 1);
    public static readonly Vector3Int Back = new(0, 0, -1);

    public static Vector3Int operator +(Vector3Int a, Vector3Int b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z);
    public static Vector3Int operator -(Vector3Int a, Vector3Int b) => new(a.X - b.X, a.Y - b.Y, a.Z - b.Z);
    public static Vector3Int operator -(Vector3Int a) => new(-a.X, -a.Y, -a.Z);
    public static Vector3Int operator *(Vector3Int a, int factor) => new(a.X * factor, a.Y * factor, a.Z * factor);

    public static implicit operator Vector3(Vector3Int cell) => new(cell.X, cell.Y, cell.Z);

    /// <summary>The cell that contains the point. Cells are centered on integer coordinates.</summary>
    public static Vector3Int CellOf(Vector3 point) =>
        new((int)MathF.Floor(point.X + 0.5f), (int)MathF.Floor(point.Y + 0.5f), (int)MathF.Floor(point.Z + 0.5f));

    /// <summary>Rounds each component to the nearest integer, midpoints to even.</summary>
    public static Vector3Int Round(Vector3 point) => new((int)MathF.Round(point.X), (int)MathF.Round(point.Y), (int)MathF.Round(point.Z));

    /// <summary>Rounds each component towards zero.</summary>
    public static Vector3Int Truncate(Vector3 point) => new((int)point.X, (int)point.Y, (int)point.Z);

    public int LengthSquared => X * X + Y * Y + Z * Z;

    public override string ToString() => $"({X}, {Y}, {Z})";
}
