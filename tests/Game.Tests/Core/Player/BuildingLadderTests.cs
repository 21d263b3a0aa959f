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
            foreach (var (bottom, state) in ladders.Where(ladder => !ladders.ContainsKey(ladder.Key + Vector3Int.Down)))
            {
                var top = bottom;
                while (ladders.ContainsKey(top + Vector3Int.Up))
                    top += Vector3Int.Up;
                var wall = (Vector3)WallDirections[state];
                // Starts where a player who walks up to the ladder begins to climb: at the edge of its cell, if there is room.
                var start = bottom - new Vector3(0, 0.5f, 0);
                if (!BodyPlacement.OverlapsBlocks(start - wall * 0.45f, new Vector3(0.6f, 1.8f, 0.6f)))
                    start -= wall * 0.45f;
                var walker = new Walker(start, MathF.Atan2(wall.X, wall.Z) * Angles.ToDegrees);
                var highest = start.Y;
                walker.Go(1, 0, 1 + top.Y - bottom.Y, eachTick: () => highest = MathF.Max(highest, walker.Position.Y));
                ladderCount++;
                if (highest < top.Y - 0.5f)
                    stuck.Add($"{building.id}: the ladder from {bottom} to {top} ends at {highest}");
            }
        }
        Assert.True(ladderCount > 0 && stuck.Count == 0, $"Of {ladderCount} ladders:\n{string.Join('\n', stuck)}");
    }

    /// <summary>Replaces the previous structure. Returns the states of the ladder cells.</summary>
    static Dictionary<Vector3Int, int> Place(StructureData structure)
    {
        const int Base = 49;
        var ladders = new Dictionary<Vector3Int, int>();
        Fill(0, Base, 0, 63, 111, 63, 0);
        for (var x = 0; x < structure.sizeX; x++)
            for (var y = 0; y < structure.sizeY; y++)
                for (var z = 0; z < structure.sizeZ; z++)
                {
                    var index = structure.IndexOf(x, y, z);
                    var (id, state, cell) = (structure.data[index], structure.rotation.ElementAtOrDefault(index), new Vector3Int(x + 2, y + Base, z + 2));
                    Put(cell.X, cell.Y, cell.Z, id == BlockDataBase.EmptyID ? 0 : id, state);
                    if (id == BlockDataBase.Instance.stair.id)
                        ladders[cell] = CellState.GetQuarterTurns(state);
                }
        return ladders;
    }
}
