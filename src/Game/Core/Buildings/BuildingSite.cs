namespace Tamberlyn.Game;

/// <summary>
/// Fits the ground to a building: a foundation under its lowest blocks, and steps that lead from its entrances to the ground outside. Only wild plants,
/// natural ground, air and water change.
/// </summary>
sealed class BuildingSite
{
    /// <summary>A deeper gap stays open.</summary>
    const int MaxDepth = 6;

    /// <summary>The length of the steps in front of an entrance, the height that is dug free above them, and how far they reach to both sides.</summary>
    const int MaxSteps = 12, StepsHeight = 6, StepsReach = 1;

    static readonly Vector3Int[] directions = [Vector3Int.Back, Vector3Int.Forward, Vector3Int.Left, Vector3Int.Right];

    readonly Dictionary<Vector3Int, BlockChange> changes = [];
    readonly StructureData structure;
    readonly Vector3Int origin;
    readonly int rotation;

    BuildingSite(StructureData structure, Vector3Int origin, int rotation) => (this.structure, this.origin, this.rotation) = (structure, origin, rotation);

    /// <summary>The changes to the ground for a building that does not stand yet. A building over water, such as a ship or a pier, needs none.</summary>
    public static IReadOnlyCollection<BlockChange> GetChanges(StructureData structure, Vector3Int origin, int rotation)
    {
        var site = new BuildingSite(structure, origin, rotation);
        if (!site.TryAddFoundation())
            return [];
        site.AddSteps();
        return site.changes.Values;
    }

    /// <summary>The first free cell above the ground, not counting trees and plants.</summary>
    public static int GetGroundHeight(int x, int z)
    {
        var height = TemplatePreviewMesher.GetSunHeight(x, z);
        while (height > 1 && new Vector3Int(x, height - 1, z) is var below && (IsTree(below) || IsFree(below) && !IsLiquid(below)))
            height--;
        return height;
    }

    bool TryAddFoundation()
    {
        var (columns, wetColumns) = (0, 0);
        for (var x = 0; x < structure.sizeX; x++)
            for (var z = 0; z < structure.sizeZ; z++)
                for (var y = 0; y <= structure.pivotY; y++)
                    if (structure.data[structure.IndexOf(x, y, z)] is var id && id != BlockDataBase.EmptyID)
                    {
                        var top = ToWorld(new(x, y, z)) + Vector3Int.Down;
                        columns++;
                        if (IsLiquid(top))
                            wetColumns++;
                        Fill(top, BlockDataBase.Get(id) is { } block && IsMasonry(block) ? block : null);
                        break;
                    }
        return wetColumns * 2 <= columns;
    }

    /// <summary>Fills a column down to the ground.</summary>
    /// <param name="material">Null for the material of the ground.</param>
    void Fill(Vector3Int top, BlockData? material)
    {
        var depth = 0;
        while (IsFree(top + Vector3Int.Down * depth))
            if (++depth > MaxDepth)
                return;
        if (depth == 0 || GetBlock(top + Vector3Int.Down * depth) is not { shape: BlockShape.Cube, passability: BlockPassability.NotPassable } ground)
            return;
        // Ore doesn't drop a block.
        var (surface, soil) = ground is { category: InventoryCategory.Natural, material: BlockMaterial.Dirt or BlockMaterial.Snow or BlockMaterial.Stone, drops: [{ baseData: BlockData dropped }, ..] }
            ? (ground, dropped) : (BlockDataBase.Instance.dirt, BlockDataBase.Instance.dirt);
        for (var i = 0; i < depth; i++)
            Change(top + Vector3Int.Down * i, material ?? (i == 0 ? surface : soil));
    }

    void AddSteps()
    {
        var (sizeX, sizeZ, floor) = (structure.sizeX, structure.sizeZ, structure.pivotY);
        for (var x = 0; x < sizeX; x++)
            for (var z = 0; z < sizeZ; z++)
                foreach (var direction in directions)
                    if (FindExit(new(x, floor, z), direction) is { } exit)
                        AddSteps(ToWorld(exit), TemplateCell.Rotate(direction, rotation));
    }

    /// <summary>If the cell is a doorway that leads outside in this direction, the first cell outside.</summary>
    Vector3Int? FindExit(Vector3Int doorway, Vector3Int direction)
    {
        var across = new Vector3Int(direction.Z, 0, direction.X);
        if (!IsInside(doorway) || !IsInside(doorway - direction) || !IsWall(doorway + across) || !IsWall(doorway - across))
            return null;
        var cell = doorway;
        while (IsInside(cell))
            cell += direction;
        for (var next = cell; Contains(next); next += direction)
            if (!IsPassable(next) || !IsPassable(next + Vector3Int.Up))
                return null;
        return cell;

        bool IsWall(Vector3Int cell) => Contains(cell) && !IsPassable(cell);
    }

    /// <summary>Leads from an entrance up or down to the ground, one block in height with every step.</summary>
    void AddSteps(Vector3Int cell, Vector3Int direction)
    {
        var across = new Vector3Int(direction.Z, 0, direction.X);
        for (var (step, passableSteps) = (0, 0); step < MaxSteps && passableSteps < 2; step++, cell += direction)
        {
            if (FindGround(cell) is not { } ground || cell.Y - ground > MaxDepth + 1 || ground - cell.Y > MaxSteps)
                return;
            var isPassable = Math.Abs(ground - cell.Y) <= 1;
            passableSteps = isPassable ? passableSteps + 1 : 0;
            cell += Vector3Int.Up * Math.Sign(ground - cell.Y);
            // Where the ground is fit to walk on, only leaves and trunks may be in the way.
            var reach = isPassable ? 0 : StepsReach;
            for (var side = -reach; side <= reach; side++)
                AddStep(cell + across * side);
        }
    }

    void AddStep(Vector3Int cell)
    {
        if (IsDugRoom(cell + Vector3Int.Down))
            return;
        // What stands on the ground above must not lose it.
        for (var i = 0; i <= StepsHeight; i++)
            if (IsBuilt(cell + Vector3Int.Up * i))
                return;
        for (var i = 0; i < StepsHeight; i++)
            if (cell + Vector3Int.Up * i is var above && IsNaturalGround(above))
                Change(above, block: null);
        if (!IsLiquid(cell))
            Fill(cell + Vector3Int.Down, material: null);
    }

    /// <summary>The height nearest to the cell at which a player can stand in its column; null if something built is in the way.</summary>
    static int? FindGround(Vector3Int cell)
    {
        if (BlockUtil.IsOutsideWorld(cell) || BlockUtil.IsOutsideWorld(cell + Vector3Int.Down * (MaxSteps + 1)))
            return null;
        while (!IsBuilt(cell) && !(IsFree(cell) && IsFree(cell + Vector3Int.Up)))
            cell += Vector3Int.Up;
        if (IsBuilt(cell))
            return null;
        for (var depth = 0; depth <= MaxSteps && IsFree(cell + Vector3Int.Down); depth++)
            cell += Vector3Int.Down;
        return cell.Y;
    }

    void Change(Vector3Int cell, BlockData? block)
    {
        var local = TemplateCell.Rotate(cell - origin, -rotation) + structure.PivotXYZ;
        if (!BlockUtil.IsOutsideWorld(cell) && !PlayerActions.IsProtected(cell) && (!Contains(local) || structure.data[structure.IndexOf(local)] == BlockDataBase.EmptyID))
            changes[cell] = block is null ? new(cell, 0, BlockDataBase.AirID) : new(cell, CellState.WithoutDrops, (ushort)block.id);
    }

    Vector3Int ToWorld(Vector3Int local) => origin + TemplateCell.Rotate(local - structure.PivotXYZ, rotation);

    bool Contains(Vector3Int local) => (uint)local.X < structure.sizeX && (uint)local.Y < structure.sizeY && (uint)local.Z < structure.sizeZ;

    /// <summary>Whether the building keeps the cell free or has its door there.</summary>
    bool IsInside(Vector3Int local) => Contains(local) && structure.data[structure.IndexOf(local)] != BlockDataBase.EmptyID && IsPassable(local) && IsPassable(local + Vector3Int.Up);

    bool IsPassable(Vector3Int local) => !Contains(local) || structure.data[structure.IndexOf(local)] is BlockDataBase.AirID or BlockDataBase.EmptyID
        || BlockDataBase.Get(structure.data[structure.IndexOf(local)]) is { passability: BlockPassability.Passable } or { isPartVertical: true, isInteractive: true };

    /// <summary>Whether the foundation can continue a wall of this block.</summary>
    static bool IsMasonry(BlockData block) => block is
    {
        shape: BlockShape.Cube, transparency: BlockTransparency.NotTransparent, rotation: BlockRotation.None, category: InventoryCategory.Building or InventoryCategory.Natural,
        isCanFly: true, isInteractive: false, isPartBlock: false, light: 0,
    };

    static BlockData? GetBlock(Vector3Int cell) => BlockUtil.IsOutsideWorld(cell) ? null : BlockProvider.GetData(cell.X, cell.Y, cell.Z);

    static bool IsLiquid(Vector3Int cell) => GetBlock(cell) is { IsLiquidRelated: true };

    /// <summary>Air, and natural liquids, plants and leaves.</summary>
    static bool IsFree(Vector3Int cell) => !BlockUtil.IsOutsideWorld(cell) && (BlockUtil.IsAir(BlockProvider.Get(cell)) || !IsPlaced(cell) && (IsLiquid(cell)
        || GetBlock(cell) is { category: InventoryCategory.Natural } block && (block.passability == BlockPassability.Passable || BlockDataBase.IsLeaf(block.id))));

    static bool IsTree(Vector3Int cell) => GetBlock(cell) is { category: InventoryCategory.Natural, shape: BlockShape.Cube } block
        && (block.material == BlockMaterial.Wood || BlockDataBase.IsLeaf(block.id)) && !IsPlaced(cell) && !IsInVillage(cell);

    /// <summary>Includes trees and plants. In ready-made worlds, the other natural blocks can be walls, so they don't count.</summary>
    static bool IsNaturalGround(Vector3Int cell) => IsTree(cell)
        || !BlockUtil.IsAir(BlockProvider.Get(cell)) && GetBlock(cell) is { category: InventoryCategory.Natural, IsLiquidRelated: false }
            && !IsInVillage(cell) && WorldEntity.Instance?.Edits.GetRecordedChange(cell) is null;

    static bool IsBuilt(Vector3Int cell) => IsDugRoom(cell) || !IsFree(cell) && !IsNaturalGround(cell);

    /// <summary>Whether a player has dug the cell free below the surface.</summary>
    static bool IsDugRoom(Vector3Int cell) =>
        BlockUtil.IsAir(BlockProvider.Get(cell)) && cell.Y < GetGroundHeight(cell.X, cell.Z) && WorldEntity.Instance?.Edits.GetRecordedChange(cell) is not null;

    static bool IsPlaced(Vector3Int cell) => WorldEntity.Instance?.Edits.IsPlaced(cell) == true;

    static bool IsInVillage(Vector3Int cell) => VillageSystemStandard.Instance?.villageSystem.IsBuilt(cell) == true;
}
