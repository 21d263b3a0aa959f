/*
 * Places building structures in an otherwise empty world and lets simulated walkers use their
 * ladders. Place clears the area, writes the cells and returns each ladder cell with its quarter
 * turns, which index WallDirections. The tests derive start points and headings from that map, so
 * a Walker must be created after Place and before the next structure replaces the blocks.
 */
namespace Tamberlyn.Game.Tests.Core.Player;

public class BuildingLadderTests : BuiltWorldTest
{
    /// <summary>The direction from a ladder to its wall, by the ladder's state.</summary>
    static readonly Vector3Int[] WallDirections = [Vector3Int.Back, Vector3Int.Left, Vector3Int.Forward, Vector3Int.Right];

    [Fact]
    public void Every_ladder_of_the_buildings_on_sale_can_be_climbed_to_its_top()
    {
        var (ladderCount, stuck) = (0, new List<string>());
        foreach (var building in GameDataBase.Instance.buildingsItemDataList)
        {
            var ladders = Place(building.structure!);
            // A ladder cell with no ladder below it is the foot of a column, so each column is
            // climbed once.
            foreach (var (bottom, state) in ladders.Where(ladder => !ladders.ContainsKey(ladder.Key + Vector3Int.Down)))
            {
                var top = bottom;
                while (ladders.ContainsKey(top + Vector3Int.Up))
                    top += Vector3Int.Up;
                var wall = (Vector3)WallDirections[state];
                // Starts where a player who walks up to the ladder begins to climb: at the edge of its cell, if there is room.
                var start = bottom - new Vector3(0, 0.5f, 0);
                // The walker's box is 0.6 wide and 1.8 high. Where it would overlap blocks at the
                // edge, the climb starts in the middle of the cell.
                if (!BodyPlacement.OverlapsBlocks(start - wall * 0.45f, new Vector3(0.6f, 1.8f, 0.6f)))
                    start -= wall * 0.45f;
                // The heading is 0 for a wall towards +z and 90 for one towards +x.
                var walker = new Walker(start, MathF.Atan2(wall.X, wall.Z) * Angles.ToDegrees);
                var highest = start.Y;
                // The time grows with the column: feet at y 50 and top at y 53 give 4. The highest
                // point is recorded at each tick because the final position may be lower.
                walker.Go(1, 0, 1 + top.Y - bottom.Y, eachTick: () => highest = MathF.Max(highest, walker.Position.Y));
                ladderCount++;
                // Reaching the floor of the topmost ladder cell is enough. Failures are collected
                // so that one run reports all of them.
                if (highest < top.Y - 0.5f)
                    stuck.Add($"{building.id}: the ladder from {bottom} to {top} ends at {highest}");
            }
        }
        Assert.True(ladderCount > 0 && stuck.Count == 0, $"Of {ladderCount} ladders:\n{string.Join('\n', stuck)}");
    }

    /// <summary>The opening is one cell in the farmhouse and two cells in the manor.</summary>
    [Theory]
    [InlineData("farmhouse", 2)]
    [InlineData("northernManor", 3)]
    public void Walking_onto_the_opening_of_a_ladder_leads_down_it(string name, int expectedSides)
    {
        var ladders = Place(StructureLibrary.All.Single(structure => structure.Name == name));
        var (top, state) = ladders.MaxBy(static ladder => ladder.Key.Y);
        var (wall, bottom) = (WallDirections[state], ladders.Keys.Min(static cell => cell.Y) - 0.5f);
        // The cell opposite the wall belongs to the opening if a body fits there slightly sunk
        // into the floor. With -0.1 its feet are at 0.41 above the cell's centre, below the 0.5 of
        // a full block's top, so a solid floor rules it out.
        var opening = HasRoom(top - wall, -0.1f) ? new[] { top, top - wall } : [top];
        var sides = opening.SelectMany(cell => WallDirections, static (cell, side) => (Cell: cell, Side: side))
            .Where(entry => !opening.Contains(entry.Cell + entry.Side) && HasRoom(entry.Cell + entry.Side, 0)).ToArray();
        // Without this count, a side lost to a wrong placement would just shorten the loop below.
        Assert.Equal(expectedSides, sides.Length);
        foreach (var (cell, side) in sides)
            foreach (var (isSprinting, isSneaking) in new[] { (false, false), (true, false), (false, true) })
            {
                // Starts on the neighbouring cell, facing the opening, and stands for 0.1 s so
                // that the first height is a settled one.
                var walker = new Walker(cell + side + new Vector3(0, 0.5f, 0), MathF.Atan2(-side.X, -side.Z) * Angles.ToDegrees).Go(0, 0, 0.1f);
                walker.State.isAccelerated = isSprinting;
                walker.Local.SetCrouched(isSneaking);
                var height = walker.Position.Y;
                walker.Go(1, 0, 4, eachTick: () =>
                {
                    // Compares neighbouring ticks, so a short drop is noticed even if the walker
                    // ends at the right height.
                    Assert.True(height - walker.Position.Y < 0.06f, $"Falls at {walker.Position - top}");
                    height = walker.Position.Y;
                });
                Assert.True(height < bottom + 0.01f, $"From {cell + side - top}, sprinting {isSprinting}, sneaking {isSneaking}: ends at {walker.Position - top}");
            }

        // Whoever has climbed up can walk away across the opening, or go down again by the key alone.
        var climber = new Walker(top with { Y = 0 } + new Vector3(0, bottom, 0), MathF.Atan2(wall.X, wall.Z) * Angles.ToDegrees).Go(1, 0, 2);
        Assert.Equal(top.Y + 0.5f, climber.Position.Y, 0.001f);
        // Crouching alone, with no direction pressed, has to bring the climber all the way down.
        // It is switched off again before the second climb.
        climber.Local.SetCrouched(true);
        Assert.Equal(bottom, climber.Go(0, 0, 2).Position.Y, 0.001f);
        climber.Local.SetCrouched(false);
        climber.Go(1, 0, 2).Go(-1, -1, 1);
        Assert.True(climber.Position.Y > top.Y + 0.4f, $"Back down at {climber.Position - top}");

        // The extra 0.01 keeps the box from touching the floor cell's own top at 0.5.
        static bool HasRoom(Vector3Int floor, float height) => !BodyPlacement.OverlapsBlocks(floor + new Vector3(0, 0.51f + height, 0), new Vector3(0.6f, 1.7f, 0.6f));
    }

    /// <summary>Replaces the previous structure. Returns the states of the ladder cells.</summary>
    static Dictionary<Vector3Int, int> Place(StructureData structure)
    {
        const int Base = 49;
        var ladders = new Dictionary<Vector3Int, int>();
        // Clears everything from the base upwards, so no ladder of the previous structure is left
        // standing.
        Fill(0, Base, 0, 63, 111, 63, 0);
        for (var x = 0; x < structure.sizeX; x++)
            for (var y = 0; y < structure.sizeY; y++)
                for (var z = 0; z < structure.sizeZ; z++)
                {
                    var index = structure.IndexOf(x, y, z);
                    // A cell beyond the end of the rotation data gets state 0. The shift by 2
                    // keeps the structure off the edge of the world.
                    var (id, state, cell) = (structure.data[index], structure.rotation.ElementAtOrDefault(index), new Vector3Int(x + 2, y + Base, z + 2));
                    Put(cell.X, cell.Y, cell.Z, id == BlockDataBase.EmptyID ? 0 : id, state);
                    if (id == BlockDataBase.Instance.stair.id)
                        ladders[cell] = CellState.GetQuarterTurns(state);
                }
        return ladders;
    }
}
