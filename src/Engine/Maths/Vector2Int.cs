/*
 * Pairs two integers, with value equality, subtraction and a readable text form.
 */
namespace Tamberlyn.Engine;

public readonly record struct Vector2Int(int X, int Y)
{
    public static readonly Vector2Int Zero = default;

    public static Vector2Int operator -(Vector2Int a, Vector2Int b) => new(a.X - b.X, a.Y - b.Y);

    public override string ToString() => $"({X}, {Y})";
}
