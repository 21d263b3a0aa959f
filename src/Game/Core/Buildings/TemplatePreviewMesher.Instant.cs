using System.Collections;
using System.Diagnostics;

namespace Tamberlyn.Game;

/// <summary>Writing the whole building. A large one is written in batches over a few frames, because lighting it takes too long for one.</summary>
public sealed partial class TemplatePreviewMesher
{
    const int BlocksPerBatch = 128;
    const double BatchMillisecondsPerFrame = 4;

    readonly Queue<(TemplateCell Cell, Vector3Int Origin, int Rotation)> unwrittenBlocks = new();
    readonly List<BlockChange> changes = [];
    bool isWritingBatch;

    /// <summary>Blocks of an instant build are being written, or still to be written.</summary>
    public bool IsWriting => isWritingBatch || unwrittenBlocks.Count > 0;

    /// <summary>Of one building only: its builder may be near it, but not near the next one.</summary>
    IEnumerable<(TemplateCell Cell, Vector3Int Origin, int Rotation)> NextBatch => unwrittenBlocks.Take(BlocksPerBatch).TakeWhile(block => block.Origin == unwrittenBlocks.Peek().Origin);

    /// <summary>Whether the shown building may be built where it stands. If it may not, the player is told.</summary>
    public bool CheckCanBuildStructure()
    {
        if (_structure is not { } structure)
            return false;
        if (!NetworkManager.CanBuildIn(GetChangedCells(structure)))
        {
            Hub?.ShowToolTip(LocalizationManager.GetLocalizeData().fishingTooFar);
            return false;
        }
        var origin = GetBuildPos();
        var (alongX, alongZ) = (new Vector3Int(structure.sizeX, 0, 0), new Vector3Int(0, 0, structure.sizeZ));
        return !(PlayerActions.RefuseBuilding(origin + alongX) || PlayerActions.RefuseBuilding(origin - alongX)
            || PlayerActions.RefuseBuilding(origin + alongZ) || PlayerActions.RefuseBuilding(origin - alongZ));
    }

    /// <summary>Those of the building, then those of its foundation, which take longer to find and don't concern the host.</summary>
    IEnumerable<Vector3Int> GetChangedCells(StructureData structure)
    {
        foreach (var block in _blocks)
            yield return GetCell(block);
        foreach (var change in BuildingSite.GetChanges(structure, GetBuildPos(), _rotation))
            yield return change.Position;
    }

    /// <summary>Writes the shown building for all players.</summary>
    public void BuildStructure(int rotation)
    {
        if (!CheckCanBuildStructure())
            return;
        // Under a building in progress, the player may have dug a cellar.
        if (!IsManualActive)
            PrepareGround(rotation);
        // Cubes come first and from the bottom up, so that nothing falls, breaks off or flows out between two batches.
        var blocks = _blocks.OrderBy(static block => (block.Block.type == BlockType.Liquid ? 2 << 16 : block.IsCustom ? 1 << 16 : 0) + block.Cell.Offset.Y);
        Write(blocks.Select(static block => block.Cell), GetBuildPos(), rotation);
        ClearRooms(rotation);
    }

    /// <summary>Gives the shown building a foundation and a way out, before it is built.</summary>
    public void PrepareGround(int rotation) => Write(GetSiteCells(_structure!, GetBuildPos(), rotation), GetBuildPos(), rotation: 0);

    static IEnumerable<TemplateCell> GetSiteCells(StructureData structure, Vector3Int origin, int rotation) =>
        BuildingSite.GetChanges(structure, origin, rotation).Select(change => new TemplateCell(Index: 0, change.Position - origin, change.Block, change.State));

    /// <summary>Removes the plants and the ground from the shown building's rooms, also those that a ready-made world came with. What players have put there stays, except for the water in a ship.</summary>
    void ClearRooms(int rotation)
    {
        var (origin, world, isShip) = (GetBuildPos(), WorldEntity.Instance!, _structure!.draught > 0);
        Write(TemplateCell.GetFree(_structure).Where(cell => IsNatural(origin + TemplateCell.Rotate(cell.Offset, rotation))), origin, rotation);

        bool IsNatural(Vector3Int cell) => BlockProvider.GetData(cell.X, cell.Y, cell.Z) is { } block && BlockUtil.IsNotAir(block.id)
            && (block.category == InventoryCategory.Natural ? isShip && block.IsLiquidRelated || !world.Edits.IsPlaced(cell) : world.Edits.GetRecordedChange(cell) is null);
    }

    void Write(IEnumerable<TemplateCell> blocks, Vector3Int origin, int rotation)
    {
        var wasWriting = IsWriting;
        foreach (var block in blocks)
            unwrittenBlocks.Enqueue((block, origin, rotation));
        if (IsWriting && !wasWriting)
            StartRoutine(WriteBlocks());
    }

    IEnumerator WriteBlocks()
    {
        // The frame of the click has the purchase and the screens to deal with, so it writes only a small building.
        if (unwrittenBlocks.Count <= BlocksPerBatch && CanContinue())
            WriteBatch();
        while (IsWriting)
        {
            yield return null;
            var start = Stopwatch.GetTimestamp();
            while (IsWriting && Stopwatch.GetElapsedTime(start).TotalMilliseconds < BatchMillisecondsPerFrame && CanContinue())
                WriteBatch();
            if (IsWriting)
                PostponeBuilding();
        }
    }

    /// <summary>The next building gets its turn, since a guest may have gone on to it.</summary>
    void PostponeBuilding()
    {
        var origin = unwrittenBlocks.Peek().Origin;
        for (var left = unwrittenBlocks.Count; left > 0 && unwrittenBlocks.Peek().Origin == origin; left--)
            unwrittenBlocks.Enqueue(unwrittenBlocks.Dequeue());
    }

    bool CanContinue() => NetworkManager.TryContinueBuilding(NextBatch.Select(static block => block.Origin + TemplateCell.Rotate(block.Cell.Offset, block.Rotation)));

    void WriteBatch()
    {
        changes.Clear();
        for (var count = NextBatch.Count(); count > 0; count--)
        {
            var block = unwrittenBlocks.Dequeue();
            block.Cell.AddChanges(changes, block.Origin, block.Rotation);
        }
        var bulk = WorldGeneration.bulkUpdateBlocksInstant;
        foreach (var change in changes)
            bulk.AddBlock(change.Position, change.State, change.Block);
        isWritingBatch = true;
        NetworkManager.SendBulkUpdateBlock(bulk);
        isWritingBatch = false;
    }
}
