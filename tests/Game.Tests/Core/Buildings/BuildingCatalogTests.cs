/*
 * Puts up each building file on a plot of its own and lets Check judge the result in the live
 * world. Check has the placed blocks ticked, floods the surroundings with the cells a player could
 * reach, and then compares every part with that set. Ladders are also climbed by the real player.
 * Problems are gathered in a list that is asserted after the last building, so one run names them
 * all.
 */
using System.Numerics;

namespace Tamberlyn.Game.Tests.Core.Buildings;

/// <summary>Builds every building on sale in a real world and checks that it can be used.</summary>
public class BuildingCatalogTests : RealGameTest
{
    /// <summary>
    /// Plots must lie far enough apart that the searches don't meet: a building 25 wide is searched
    /// up to 17 cells from its origin, and two of those fit into 35.
    /// </summary>
    const int Spacing = 35, Columns = 7;

    /// <summary>
    /// The order matters: Check uses a block's quarter turns as the index, so 0 faces +z and 1
    /// faces +x.
    /// </summary>
    static readonly Vector3Int[] sides = [new(0, 0, 1), new(1, 0, 0), new(0, 0, -1), new(-1, 0, 0)];

    readonly List<string> errors = [];

    [Fact]
    public void Every_building_stays_intact_and_its_doors_ladders_and_furniture_can_be_reached()
    {
        SettingsManager.ViewDistance = 3;
        EnterWorld(FlatWorld + " mode=Building");
        Drive("wait-for loaded = true\nwait-for grounded = true");
        // The height is taken once the player is grounded, so the origins lie level with the feet.
        var (mesher, height) = (TemplatePreviewMesher.instance!, PlayerCell.Y);
        // Sorting gives each file a steady plot. Single fails if the library lacks a file's
        // structure or holds its name twice.
        foreach (var (index, file) in Directory.GetFiles(Path.Combine(Assets.Root, StructureLibrary.Folder, "Buildings")).Order().Index())
        {
            var structure = StructureLibrary.All.Single(structure => structure.Name == Path.GetFileNameWithoutExtension(file));
            // Index 8, for example, is column 1 of row 1: x = 22 + 35 = 57 and z = 24 + 35 = 59.
            var origin = new Vector3Int(22 + index % Columns * Spacing, height, 24 + index / Columns * Spacing);
            Teleport(origin);
            var cells = TemplateCell.GetAll(structure).Select(block => origin + block.Offset).ToArray();
            // Every cell needs a chunk with its block data filled in before anything is written
            // there.
            RunUntil(() => cells.All(static cell => ChunkProvider.TryGetChunk(cell) is { isFilledBlockData: true }));
            mesher.ShowPreview(structure, origin, placementMode: false);
            mesher.BuildStructure(0);
            mesher.HidePreview();
            // Writing can go on after the call, and Check would take unwritten parts for missing
            // ones.
            RunUntil(() => !mesher.IsWriting);
            Check(structure, origin);
        }
        Assert.True(errors.Count == 0, string.Join('\n', errors));
    }

    static void Teleport(Vector3Int cell) => Drive($"teleport {cell.X} {cell.Y} {cell.Z}");

    /// <summary>
    /// Null for air, which IsFree counts as free and IsLadder as no ladder.
    /// </summary>
    static BlockData? GetBlock(Vector3Int cell) => BlockProvider.Get(cell) is var id && BlockUtil.IsAir(id) ? null : BlockDataBase.Get(id);

    static bool IsLadder(Vector3Int cell) => GetBlock(cell) is { collider: BlockCollider.Stair };

    /// <summary>Doors and gates count as open.</summary>
    static bool IsFree(Vector3Int cell) => GetBlock(cell) is null or { passability: BlockPassability.Passable }
        or { collider: BlockCollider.Stair or BlockCollider.Door or BlockCollider.Gate or BlockCollider.Eight };

    static bool HasRoom(Vector3Int feet) => IsFree(feet) && IsFree(feet + Vector3Int.Up);

    /// <summary>The cells of the feet that a player reaches from outside by walking, jumping one block, falling and climbing.</summary>
    static HashSet<Vector3Int> FindReachableCells(Vector3Int origin, int radius)
    {
        // The search starts at the edge of the square, five cells beyond half the building's
        // longer side, and so outside its walls.
        var open = new Queue<Vector3Int>([origin + new Vector3Int(radius, 0, 0)]);
        var reached = open.ToHashSet();
        while (open.TryDequeue(out var cell))
        {
            var (above, below) = (cell + Vector3Int.Up, cell + Vector3Int.Down);
            Visit(below);
            // On a ladder the way up is open as well. Elsewhere, a cell with nothing solid and no
            // ladder below it is mid-air, where one can fall but not step sideways.
            if (IsLadder(cell))
                Visit(above);
            else if (IsFree(below) && !IsLadder(below) && GetBlock(cell) is not { collider: BlockCollider.Eight })
                continue;
            foreach (var side in sides)
            {
                Visit(cell + side);
                // A jump from height 5 needs cells 6 and 7 free overhead, an obstacle at 5 beside
                // it that isn't a fence, and room on top of it. IsFree is asked first, so the
                // block can't be null here.
                if (HasRoom(above) && !IsFree(cell + side) && GetBlock(cell + side)!.collider != BlockCollider.Fence)
                    Visit(above + side);
            }
        }
        return reached;

        // Adding to the set succeeds once per cell, which keeps cells from being queued again and
        // ends the search.
        void Visit(Vector3Int cell)
        {
            if (Math.Max(Math.Abs(cell.X - origin.X), Math.Abs(cell.Z - origin.Z)) <= radius && HasRoom(cell) && reached.Add(cell))
                open.Enqueue(cell);
        }
    }

    void Check(StructureData structure, Vector3Int origin)
    {
        // Holds what should have been written, to be compared with the world after the ticks.
        var parts = new List<BlockChange>();
        foreach (var block in TemplateCell.GetAll(structure))
            block.AddChanges(parts, origin, 0);
        var cells = parts.Select(static part => part.Position).ToHashSet();
        var ticks = SceneObject.FindFirst<BlockTickSystemMK2>()!;
        // Any change next to a block has it ticked, and that is when it would break off or flow.
        foreach (var part in parts)
            ticks.AddBlockTick(part.Position, part.Block);
        Drive("wait 1");

        var reachable = FindReachableCells(origin, Math.Max(structure.sizeX, structure.sizeZ) / 2 + 5);
        foreach (var (cell, state, id) in parts)
        {
            var (block, facing) = (BlockDataBase.Get(id)!, sides[CellState.GetQuarterTurns(state)]);
            // The first matching branch decides, so a part gets one report at most. A liquid leaks
            // if a free cell beside or below it isn't part of the building.
            if (BlockProvider.Get(cell) != id)
                Report("is gone");
            else if (block.type == BlockType.Liquid && sides.Append(Vector3Int.Down).Any(side => !cells.Contains(cell + side) && IsFree(cell + side)))
                Report("leaks");
            else if (block.collider == BlockCollider.Stair)
            {
                // The wall is on the side opposite to the facing. Only the lowest rung starts a
                // climb, so a ladder of four is climbed once.
                if (IsFree(cell - facing))
                    Report("has no wall behind it");
                else if (!IsLadder(cell + Vector3Int.Down) && !(reachable.Contains(cell) && TryClimb(cell, facing)))
                    Report("cannot be climbed");
            }
            else if (block.collider is BlockCollider.Door or BlockCollider.Gate)
            {
                // Asked of the lower half alone, whose neighbours are cells for feet.
                if (!CellState.IsUpper(state) && !(reachable.Contains(cell + facing) && reachable.Contains(cell - facing)))
                    Report("cannot be walked through");
            }
            else if (block is { isInteractive: true, isPartBlock: false, collider: not BlockCollider.Chair } && !sides.Append(Vector3Int.Up).Any(side => reachable.Contains(cell + side)))
                Report("cannot be reached");

            void Report(string problem) => errors.Add($"{structure.Name}: {block.Name} at {cell - origin} {problem}");
        }
    }

    /// <summary>Walks forward into a ladder and up to its last rung.</summary>
    static bool TryClimb(Vector3Int bottom, Vector3Int facing)
    {
        var top = bottom;
        while (IsLadder(top + Vector3Int.Up))
            top += Vector3Int.Up;
        // Starts in front of the ladder or, if there is no room, on its lowest rung.
        Teleport(HasRoom(bottom + facing) ? bottom + facing : bottom);
        // The target lies 20 blocks beyond the wall, which keeps the view nearly level and forward
        // pointing into the ladder.
        Local.SmoothRotateTo((Vector3)(bottom + Vector3Int.Up) - 20 * (Vector3)facing, timeToRotate: 0);
        Input.FeedKey(Key.W, true);
        // Allows 60 frames per block plus 120: from rung 4 to rung 7 that is 300. It ends early
        // once the feet are above the top rung.
        for (var frames = 60 * (2 + top.Y - bottom.Y); frames > 0 && PlayerCell.Y <= top.Y; frames--)
            RunFrames(1);
        Input.FeedKey(Key.W, false);
        return PlayerCell.Y > top.Y;
    }
}
