using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Everything a peer needs to create and move a tornado. Positions and directions are (x, z).</summary>
public readonly record struct TornadoState(int Id, Vector2 Position, Vector2 Direction, float Speed, float MaxStepUp, float Size, bool CanClimbMountains) : ICallArgument
{
    public const int MaxTornados = 16;

    /// <summary>The cost of the funnel grows with the cube of the size.</summary>
    public const float MaxSize = 12;

    public const float MaxSpeed = 50;

    public bool IsValid => Id is >= 0 and < MaxTornados && IsInsideWorld(Position) && float.IsFinite(Direction.LengthSquared())
        && Speed is >= 0 and <= MaxSpeed && MaxStepUp >= 0 && Size is > 0 and <= MaxSize;

    public static bool IsInsideWorld(Vector2 position) =>
        float.IsFinite(position.LengthSquared()) && !BlockUtil.IsOutsideWorld(Vector3Int.Round(new Vector3(position.X, 0, position.Y)));
}
