namespace Tamberlyn.Game;

/// <summary>Keeps players apart who arrive at the same spawn position: a newcomer moves a few steps in front of whoever stands there, facing them.</summary>
static class ArrivalPlacement
{
    /// <summary>In blocks, like all distances here.</summary>
    const float MinDistance = 2.5f;
    const float PreferredDistance = 4;
    const int SearchRadius = 6;

    /// <summary>A position with a clear view of the other player is preferred to one that is this much closer to the ideal.</summary>
    const float HiddenPenalty = 4;

    /// <summary>In degrees. Players who arrive at the same moment don't see each other's choice, so each prefers another direction.</summary>
    const float MaxDirectionOffset = 30;

    /// <returns>The position of the feet, and yaw and pitch; null if nobody is too close or there is no room.</returns>
    public static (Vector3 Position, Vector2 Rotation)? FindBesideOthers(PlayerEntity newcomer)
    {
        PlayerEntity[] others = [.. PlayerEntity.All.Where(player => player != newcomer && !player.PermaInvisible)];
        if (others.MinBy(player => Distance(player, newcomer.Transform.Position)) is not { } nearest || Distance(nearest, newcomer.Transform.Position) >= MinDistance)
            return null;
        var directionOffset = MaxDirectionOffset * MathF.Sin(newcomer.GetPlayer().Id);
        var preferred = nearest.Transform.Position + Vector3.Transform(Vector3.UnitZ * PreferredDistance, Angles.FromEuler(0, nearest.Transform.Euler.Y + directionOffset, 0));
        Vector3[] candidates = [.. FindReachableCells(newcomer.StandingCell).Select(static cell => cell - Vector3.UnitY / 2)
            .Where(feet => Array.TrueForAll(others, player => Distance(player, feet) >= MinDistance))];
        if (candidates.Length == 0)
            return null;
        var position = candidates.MinBy(feet => Vector3.Distance(feet, preferred) + (CanSee(nearest, feet) ? 0 : HiddenPenalty));
        var direction = nearest.Transform.Position - position;
        return (position, new Vector2(MathF.Atan2(direction.X, direction.Z) * Angles.ToDegrees, 0));
    }

    static float Distance(PlayerEntity player, Vector3 feet) => Vector3.Distance(player.Transform.Position, feet);

    static bool CanSee(PlayerEntity player, Vector3 feet)
    {
        var offset = feet - player.Transform.Position;
        return !BlockRaycast.March(new Ray(player.EyePosition, Vector3.Normalize(offset)), (int)offset.Length(), testsStartCell: false, isCatchSeaPlant: false).IsHit;
    }

    /// <summary>The cells nearby that one can walk to, so that nobody arrives behind a wall or in a pit.</summary>
    internal static HashSet<Vector3Int> FindReachableCells(Vector3Int start)
    {
        var (reached, open) = (new HashSet<Vector3Int> { start }, new Queue<Vector3Int>([start]));
        while (open.TryDequeue(out var cell))
            foreach (var side in BodyPlacement.Sides)
                for (var rise = -1; rise <= 1; rise++)
                    if (cell + side + Vector3Int.Up * rise is var next && Math.Abs(next.X - start.X) <= SearchRadius && Math.Abs(next.Z - start.Z) <= SearchRadius
                        && BodyPlacement.CanStandIn(next) && reached.Add(next))
                        open.Enqueue(next);
        return reached;
    }
}
