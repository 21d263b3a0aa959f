using Tamberlyn.Game.Tests.Core.Player;

namespace Tamberlyn.Game.Tests.Core.World;

/// <summary>A player walks through all that stands in the land, with the real movement: nobody should have to dig or build to get into a house or out of a well.</summary>
public class StructureAccessTests : BuiltWorldTest
{
    /// <summary>Ground around the structure, from which the player comes.</summary>
    const int Margin = 3;

    /// <summary>In ticks: to walk or jump into the next cell, and to climb a ladder of a tall house.</summary>
    const int StepTicks = 45, ClimbTicks = 300;

    /// <summary>One block. At the top of a jump a step of half a block more is possible, but few players find that out.</summary>
    const float MaxJump = 1.01f;

    /// <summary>By the number of quarter turns.</summary>
    static readonly Vector3Int[] sides = [Vector3Int.Forward, Vector3Int.Right, Vector3Int.Back, Vector3Int.Left];

    readonly Walker walker;

    /// <summary>Where the player can stand, by cell, and from where each cell was entered.</summary>
    readonly Dictionary<Vector3Int, Vector3> positions = [];
    readonly Dictionary<Vector3Int, HashSet<Vector3Int>> origins = [];

    public StructureAccessTests() => walker = new(new(1, Floor, 1));

    [Fact]
    public void Every_door_gate_bed_and_chest_can_be_reached_and_left()
    {
        var errors = new List<string>();
        var folder = Path.Combine(Assets.Root, StructureLibrary.Folder);
        var names = Directory.GetFiles(folder + "/Villages").Concat(Directory.GetFiles(folder + "/Land")).Select(Path.GetFileNameWithoutExtension).ToHashSet();
        foreach (var structure in StructureLibrary.All.Where(structure => names.Contains(structure.Name) && structure.replacedBy.Length == 0))
        {
            Place(structure);
            Explore(structure);
            errors.AddRange(FindErrors(structure).Select(error => $"{structure.Name}: {error}"));
        }
        Assert.True(errors.Count == 0, string.Join('\n', errors));
    }

    static Vector3Int GetOrigin(StructureData structure) => new(Margin, Ground + 1 - structure.pivotY, Margin);

    /// <summary>As in a village, with open doors. Open gates are left out: nobody has to balance on them to get into a house.</summary>
    static void Place(StructureData structure)
    {
        Fill(0, 60, 0, 63, Ground, 63, Stone);
        Fill(0, Ground + 1, 0, 63, 111, 63, 0);
        foreach (var cell in structure.Cells)
        {
            var index = structure.IndexOf(cell);
            if (structure.dataV2[index] is BlockDataBase.EmptyID)
                continue;
            var (id, state, position) = (structure.dataV2[index], (int)structure.GetState(index), GetOrigin(structure) + cell);
            var collider = BlockDataBase.Get(id)?.collider;
            Put(position.X, position.Y, position.Z, collider == BlockCollider.Gate ? 0 : id, collider == BlockCollider.Door ? state | CellState.Open : state);
        }
    }

    void Explore(StructureData structure)
    {
        positions.Clear();
        origins.Clear();
        var open = new Queue<Vector3Int>();
        Visit(new(1, Floor, 1), null);
        while (open.TryDequeue(out var cell))
            foreach (var side in sides)
            {
                var next = cell + side;
                if (next.X < 1 || next.Z < 1 || next.X > structure.sizeX + 2 * Margin - 2 || next.Z > structure.sizeZ + 2 * Margin - 2)
                    continue;
                if (IsFloor(cell) && IsFloor(next))
                    Visit(next - new Vector3(0, 0.5f, 0), cell);
                else
                    foreach (var isJumping in new[] { false, true })
                        Visit(Walk(positions[cell], side, isJumping), cell);
            }

        void Visit(Vector3 position, Vector3Int? origin)
        {
            var cell = GetCell(position);
            if (BlockProvider.Get(cell) == BlockDataBase.LavaID)
                return;
            if (positions.TryAdd(cell, position))
                open.Enqueue(cell);
            if (!origins.TryGetValue(cell, out var known))
                origins[cell] = known = [];
            if (origin is { } from)
                known.Add(from);
        }
    }

    /// <summary>The cell of the feet; half blocks and stairs count as the cell above them.</summary>
    static Vector3Int GetCell(Vector3 position) => Vector3Int.CellOf(position + new Vector3(0, 0.51f, 0));

    /// <summary>Whether the player can stand here on a whole block, with nothing in the way.</summary>
    static bool IsFloor(Vector3Int cell) => BlockProvider.Get(cell) == 0 && BlockProvider.Get(cell + Vector3Int.Up) == 0
        && BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(cell.X, cell.Y - 1, cell.Z) is var (id, state) && (state & CellState.Half) == 0
        && BlockDataBase.Get(id) is { shape: BlockShape.Cube, passability: BlockPassability.NotPassable };

    /// <summary>Returns where the player stands after walking to the side for one cell, or along a ladder.</summary>
    Vector3 Walk(Vector3 start, Vector3Int side, bool isJumping)
    {
        walker.Position = start;
        walker.Local.ForceRotate(MathF.Atan2(side.X, side.Z) * Angles.ToDegrees, 0);
        walker.Go(0, 0, 1 / 30f);
        var target = Vector3.Dot((Vector3)(GetCell(start) + side), side);
        var isClimbing = false;
        bool HasArrived() => Vector3.Dot(walker.Position, side) >= target && (!isClimbing || walker.State.isGrounded && walker.Controller.playerMoveState == PlayerMoveState.Walk);
        for (var tick = 0; tick < (isClimbing ? ClimbTicks : StepTicks) && !HasArrived(); tick++)
        {
            walker.Go(1, 0, 1 / 60f, isJumping ? 1 : 0);
            isClimbing |= walker.Controller.playerMoveState is PlayerMoveState.Stair or PlayerMoveState.Swim;
        }
        for (var tick = 0; tick < ClimbTicks && (tick < 2 || !walker.State.isGrounded); tick++)
            walker.Go(0, 0, 1 / 60f);
        if (isJumping && !isClimbing && walker.Position.Y > start.Y + MaxJump)
            return start;
        var center = (Vector3)GetCell(walker.Position) with { Y = walker.Position.Y };
        return IsFree(center) && !IsFree(center - new Vector3(0, 0.1f, 0)) ? center : walker.Position;

        static bool IsFree(Vector3 feet) => !BodyPlacement.OverlapsBlocks(feet + new Vector3(0, 0.01f, 0), new(0.6f, 1.8f, 0.6f));
    }

    IEnumerable<string> FindErrors(StructureData structure)
    {
        var isLeaving = new HashSet<Vector3Int> { GetCell(new(1, Floor, 1)) };
        var open = new Queue<Vector3Int>(isLeaving);
        while (open.TryDequeue(out var cell))
            foreach (var origin in origins[cell])
                if (isLeaving.Add(origin))
                    open.Enqueue(origin);
        foreach (var trap in positions.Keys.Except(isLeaving))
            yield return $"the player can't get away from {trap - GetOrigin(structure)}";
        foreach (var local in structure.Cells)
        {
            var (index, cell) = (structure.IndexOf(local), local + GetOrigin(structure));
            if (BlockDataBase.Get(structure.dataV2[index]) is not { } block || structure.dataV2[index] == BlockDataBase.EmptyID)
                continue;
            var facing = sides[CellState.GetQuarterTurns(structure.GetState(index))];
            if (block.collider is BlockCollider.Door or BlockCollider.Gate)
            {
                if (!CellState.IsUpper(structure.GetState(index)) && !(IsNear(cell + facing) && IsNear(cell - facing)))
                    yield return $"{block.Name} at {local} can't be walked through";
            }
            else if (block is { isInteractive: true } && !sides.Append(Vector3Int.Up).Any(side => IsNear(cell + side)))
                yield return $"{block.Name} at {local} can't be reached";
        }

        bool IsNear(Vector3Int cell) => positions.ContainsKey(cell) || positions.ContainsKey(cell + Vector3Int.Up) || positions.ContainsKey(cell + Vector3Int.Down);
    }
}
