namespace Tamberlyn.Game;

/// <summary>Finds room for a player's body. Positions are those of the feet.</summary>
static class BodyPlacement
{
    const int MaxScanHeight = 253;

    /// <summary>Keeps feet that rest on a block from counting as inside it.</summary>
    const float Clearance = 0.01f;

    public static readonly Vector3Int[] Sides = [new(-1, 0, 0), new(1, 0, 0), new(0, 0, 1), new(0, 0, -1)];

    /// <summary>Moves the position into two free cells: its own, a neighbor's, or the first ones above. Chunks without blocks count as free.</summary>
    public static Vector3 FindFreeCell(Vector3 position)
    {
        var cell = Vector3Int.CellOf(position);
        if (ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is { isWasOnceCompleted: false } || HasRoom(cell))
            return position;
        foreach (var side in Sides)
            if (HasRoom(cell + side))
                return position + side;
        if (cell.Y > MaxScanHeight)
            return position;
        var rise = 1;
        while (cell.Y + rise <= MaxScanHeight && !HasRoom(cell + Vector3Int.Up * rise))
            rise++;
        return position + Vector3.UnitY * rise;
    }

    /// <summary>The free position for a body of this size that <see cref="FindFreeCell"/> leads to.</summary>
    public static Vector3 FindRoom(Vector3 position, Vector3 size) => RaiseOutOfBlocks(FindFreeCell(position), size);

    /// <summary>The cells that a body of this size touches.</summary>
    public static List<Vector3Int> GetCells(Vector3 position, Vector3 size)
    {
        var half = new Vector3(size.X / 2 - Clearance, 0, size.Z / 2 - Clearance);
        return [.. CellBox.Around(Vector3Int.CellOf(position - half + Vector3.UnitY * Clearance), Vector3Int.CellOf(position + half + Vector3.UnitY * (size.Y - Clearance)))];
    }

    /// <summary>Raises a body of this size block by block until it overlaps no collider.</summary>
    public static Vector3 RaiseOutOfBlocks(Vector3 position, Vector3 size)
    {
        while (position.Y < WorldConstants.WorldBlockSizeY && OverlapsBlocks(position, size))
            position.Y++;
        return position + Vector3.UnitY * Clearance;
    }

    public static bool OverlapsBlocks(Vector3 position, Vector3 size)
    {
        var body = new BoxShape();
        body.Set(position + Vector3.UnitY * (size.Y / 2), size - new Vector3(Clearance));
        body.InitPosCorner();
        var colliders = new List<BoxShapeStruct>();
        PhysicSap.CalcCollision.GetBoxShapeBlockColliders(colliders, body, isAddDownCheck: true, isCalcPassable: false, BlockDataBase.AirID);
        return colliders.Exists(collider => collider.IsIntersectsAsFullSize(body));
    }

    /// <summary>Whether the cell has dry, solid ground, room for a body and no fire. False where the chunk hasn't been generated.</summary>
    public static bool CanStandIn(Vector3Int cell) =>
        ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is { isFilledBlockData: true, isWasAnyBlockLoadedOnce: true } && HasRoom(cell) && !IsFree(cell + Vector3Int.Down)
        && BlockProvider.Get(cell) is not (BlockDataBase.WaterID or BlockDataBase.LavaID or BlockDataBase.FireID);

    /// <summary>Whether whoever arrives there could be hurt before the first step.</summary>
    public static bool IsNearLavaOrFire(Vector3Int cell) =>
        new CellBox(cell - new Vector3Int(2, 1, 2), cell + new Vector3Int(2, 1, 2)).Any(static near => WorldEntity.Instance!.Edits.GetExpectedBlock(near) is BlockDataBase.LavaID or BlockDataBase.FireID);

    /// <summary>The nearest cell to stand in that a way through air and liquids leads to, or null if there is none near.</summary>
    public static Vector3Int? FindGroundNear(Vector3Int start)
    {
        const int maxCells = 10_000;
        var found = new HashSet<Vector3Int> { start };
        var open = new Queue<Vector3Int>(found);
        while (found.Count < maxCells && open.TryDequeue(out var cell))
        {
            if (CanStandIn(cell))
                return cell;
            foreach (var step in (ReadOnlySpan<Vector3Int>)[.. Sides, Vector3Int.Up, Vector3Int.Down])
                if (!BlockUtil.IsOutsideWorld(cell + step) && IsFree(cell + step) && found.Add(cell + step))
                    open.Enqueue(cell + step);
        }
        return null;
    }

    /// <summary>A player can't leave the world, so there is no room beyond its edge.</summary>
    static bool HasRoom(Vector3Int cell) => !BlockUtil.IsOutsideWorld(cell.X, 0, cell.Z) && IsFree(cell) && IsFree(cell + Vector3Int.Up);

    static bool IsFree(Vector3Int cell) => !LightGeneration.IsColliderForFixedPos(BlockProvider.Get(cell));
}
