/*
 * Checks the simplified models that stand in for buildings and ground in the distance. The first
 * tests change a real world by command and wait until the models in the scene show it, in two
 * cases again after leaving and loading the world. The others fill a small BuildingCells grid by
 * hand: blocks or ground first, then Complete, and only then reading cells or passing them to
 * BuildingMesher. These grids are disposed at the end of their scope.
 */
namespace Tamberlyn.Game.Tests.Core.DistantLands;

public sealed class DistantBuildingTests : RealGameTest
{
    [Fact]
    public void What_players_build_is_seen_from_afar_at_once_and_after_the_next_loading()
    {
        // Both calls of EnterWorld use the same name, so the second one loads the world that the
        // first one left.
        const string World = FlatWorld + " name=Tower";
        EnterWorld(World);
        var top = Vector3Int.CellOf(LocalPlayer.Instance!.Entity.Transform.Position).Y + 30;
        Drive("fill ~8 ~ ~8 ~11 ~30 ~11 stone");
        RunUntil(() => FindHighest() > top);
        LeaveWorld();
        EnterWorld(World);
        RunUntil(() => FindHighest() > top);
        // Blocks are centred on whole coordinates, so the upper face of the highest stone, at top,
        // lies half a cell above it.
        Assert.Equal(top + 0.5f, FindHighest(), 0.01f);

        // Without models this yields 0, which keeps the waiting loops going instead of throwing on
        // an empty sequence.
        static float FindHighest() => FindModels().Select(static renderer => renderer.Bounds.Max.Y).DefaultIfEmpty().Max();
    }

    [Fact]
    public void A_pit_is_seen_from_afar_at_once_and_after_the_next_loading()
    {
        const string World = FlatWorld + " name=Pit";
        EnterWorld(World);
        var (x, y, z) = PlayerCell;
        // The lowest layer that is dug out is y - 10, and its underside lies at y - 10.5.
        var floor = y - 10.5f;
        Drive("fill ~8 ~-10 ~8 ~28 ~-1 ~28 air");
        RunUntil(IsOpen, Describe);
        LeaveWorld();
        EnterWorld(World);
        RunUntil(IsOpen, Describe);

        // The model must reach down to the floor exactly, and the distant land must lie below it,
        // or it would cover the pit.
        bool IsOpen() => FindFloor() == floor && FindLand() < floor;

        string Describe() => $"floor {FindFloor()}, land {FindLand()}, expected {floor}";

        float FindFloor() => FindModels().Select(static renderer => renderer.Bounds.Min.Y).DefaultIfEmpty().Min();

        // The pit spans x + 8 to x + 28, so vertices within 8 of its centre at 18 stay clear of
        // its rims. If there are none, the largest float makes IsOpen fail, so missing land does
        // not pass as a deep pit.
        float FindLand() => SceneObject.FindAll<MeshFilter>().Where(static filter => filter.SceneObject.Name == nameof(DistantLand))
            .SelectMany(static filter => filter.SharedMesh?.Vertices.ToArray() ?? []).Where(vertex => Math.Abs(vertex.X - x - 18) < 8 && Math.Abs(vertex.Z - z - 18) < 8)
            .Select(static vertex => vertex.Y).DefaultIfEmpty(float.MaxValue).Max();
    }

    [Fact]
    public void Distant_houses_replace_those_that_are_not_loaded_and_no_others()
    {
        EnterWorld();
        var eye = LocalPlayer.Instance!.Entity.Transform.Position;
        foreach (var distance in (int[])[8, 90])
            Drive($"fill ~{distance} ~ ~ ~{distance + 3} ~5 ~3 stone");
        RunUntil(static () => FindModels().Any(static renderer => renderer.Enabled));
        // The near house is centred about 10 cells away and the far one about 91, so a limit of 60
        // separates them.
        Assert.All(FindModels().Where(static renderer => renderer.Enabled), renderer => Assert.True(renderer.Bounds.Center.X > eye.X + 60));
    }

    [Fact]
    public void A_closed_room_is_filled_but_its_lamp_still_shines_out_of_the_window()
    {
        EnterWorld();
        var stone = DriveArguments.FindBlock("stone").GetID();
        foreach (var isOpen in (bool[])[false, true])
        {
            // The shell is shifted by (3, 2, 3), so the room covers x 4 to 6, y 3 to 5 and z 4 to
            // 6. The torch is in its middle, and the window is in the wall at x = 3.
            using var cells = new BuildingCells(Vector3Int.Up * 200, new(11, 9, 11));
            foreach (var cell in CellBox.OfSize(new(5, 5, 5)))
                if (cell is { X: 0 or 4 } or { Y: 0 or 4 } or { Z: 0 or 4 })
                    cells.SetBlock(cell.X + 3, cell.Y + 2, cell.Z + 3, (ushort)stone, 0);
            cells.SetBlock(5, 4, 5, (ushort)DriveArguments.FindBlock("torch").GetID(), 0);
            cells.SetBlock(3, 4, 5, isOpen ? (ushort)BlockDataBase.AirID : (ushort)DriveArguments.FindBlock("glassWhite").GetID(), 0);
            cells.Complete();
            // Cell (4, 4, 4) is a corner of the room away from the torch. It turns to stone behind
            // glass and stays air when the window is open.
            Assert.Equal(isOpen ? BlockDataBase.AirID : stone, cells.GetBlock(cells.IndexOf(new(4, 4, 4))));
            Assert.InRange(cells.GetLight(cells.IndexOf(new(3, 4, 5))) >> 4, 8, 14);
        }
    }

    [Fact]
    public void The_air_between_the_ground_and_a_platform_in_the_sky_is_no_room()
    {
        EnterWorld();
        var stone = DriveArguments.FindBlock("stone").GetID();
        // Two slabs without walls: at height 10 they lie at y 1 and 12, and the gap is filled at y
        // = 5. At height 60 they lie at y 1 and 62, and y = 30 stays air.
        foreach (var (height, expected) in ((int, int)[])[(10, stone), (60, BlockDataBase.AirID)])
        {
            using var cells = new BuildingCells(Vector3Int.Up * 100, new(11, height + 4, 11));
            foreach (var cell in CellBox.OfSize(new(11, 1, 11)))
                foreach (var y in (int[])[1, height + 2])
                    cells.SetBlock(cell.X, y, cell.Z, (ushort)stone, 0);
            cells.Complete();
            Assert.Equal(expected, cells.GetBlock(cells.IndexOf(new(5, height / 2, 5))));
        }
    }

    [Fact]
    public void Faces_in_the_light_of_a_lamp_merge_and_keep_the_light_at_their_corners()
    {
        const int Size = 10;
        EnterWorld();
        using var cells = new BuildingCells(Vector3Int.Up * 200, Vector3Int.One * (Size + 2));
        foreach (var cell in CellBox.OfSize(Vector3Int.One * Size))
            if (cell is { X: 0 or Size - 1 } or { Y: 0 or Size - 1 } or { Z: 0 or Size - 1 })
                cells.SetBlock(cell.X + 1, cell.Y + 1, cell.Z + 1, (ushort)DriveArguments.FindBlock("stone").GetID(), 0);
        cells.SetBlock(4, 5, 6, (ushort)DriveArguments.FindBlock("torch").GetID(), 0);
        // Without an opening, the room would be filled.
        cells.SetBlock(5, Size, 5, BlockDataBase.AirID, 0);
        cells.Complete();
        // Meshing each cell alone gives the reference corners. The whole box in one call must need
        // at most half as many, and each must match a reference in position, normal and colour.
        var single = CellBox.OfSize(Vector3Int.One * Size).SelectMany(cell => GetCorners(cell, Vector3Int.One)).ToHashSet();
        var merged = GetCorners(default, Vector3Int.One * Size);
        Assert.InRange(merged.Length, 1, single.Count / 2);
        Assert.All(merged, corner => Assert.Contains(corner, single));

        (Vector3 Position, Vector3 Normal, Color Color)[] GetCorners(Vector3Int first, Vector3Int size)
        {
            var mesh = new ChunkMesh();
            new BuildingMesher().Add(cells, first + Vector3Int.One, size, BuildingDetail.Near, mesh);
            // Mesh vertices are relative to the first cell, so it is added back to make both runs
            // comparable. Rounded normals can be compared for equality.
            return [.. Enumerable.Range(0, mesh.vertices.Count).Select(i => (mesh.vertices[i] + first, Vector3.Round(mesh.normals[i]), mesh.colors[i]))];
        }
    }

    [Fact]
    public void A_room_that_continues_in_a_loaded_chunk_is_closed_where_the_model_ends()
    {
        EnterWorld();
        using var cells = new BuildingCells(Vector3Int.Up * 200, new(11, 9, 11));
        foreach (var cell in CellBox.OfSize(new(5, 5, 5)))
            if (cell is { X: 0 or 4 } or { Y: 0 or 4 } or { Z: 0 or 4 })
                cells.SetBlock(cell.X + 3, cell.Y + 2, cell.Z + 3, (ushort)DriveArguments.FindBlock("stone").GetID(), 0);
        cells.Complete();
        Assert.True(HasEndFace(BuildingDetail.Near));
        Assert.False(HasEndFace(BuildingDetail.Far));

        bool HasEndFace(BuildingDetail detail)
        {
            var mesh = new ChunkMesh();
            // The box covers x 1 to 4 and so cuts through the room, whose shell spans x 3 to 7.
            // The closed room is filled, so cells at x = 4 have solid neighbours at x = 5, and a
            // face towards +X can only come from closing the cut.
            new BuildingMesher().Add(cells, Vector3Int.One, new(4, 7, 9), detail, mesh);
            return Enumerable.Range(0, mesh.normals.Count).Any(i => mesh.normals[i].X > 0.9f);
        }
    }

    [Fact]
    public void Only_the_edge_of_the_ground_around_buildings_hides_its_deeper_layers()
    {
        const int Top = 5, Edge = 4;
        EnterWorld();
        var (x, _, z) = Vector3Int.CellOf(LocalPlayer.Instance!.Entity.Transform.Position);
        // The grid starts Top cells below the terrain height, so y = 5 in it is the surface.
        using var cells = new BuildingCells(new(x, PerlinNoise.GetHeightMap(x, z) - Top, z), Vector3Int.One * 10);
        // One index runs through the 100 columns: the quotient is x and the remainder z. Columns
        // with x from 0 to 4 count as built, which makes x = 4 the edge and x = 3 an inner column.
        for (var i = 0; i < cells.Size.X * cells.Size.Z; i++)
            cells.AddGround(i / cells.Size.Z, i % cells.Size.Z, isBuilt: i / cells.Size.Z <= Edge);
        cells.Complete();
        Assert.Equal(GetBlock(Edge, Top), GetBlock(Edge, Top - 1));
        Assert.NotEqual(GetBlock(Edge - 1, Top), GetBlock(Edge - 1, Top - 1));

        ushort GetBlock(int column, int y) => cells.GetBlock(cells.IndexOf(new(column, y, 5)));
    }

    /// <summary>
    /// Finds the models by the name of their scene object, including renderers that are switched
    /// off, which is why one test filters by Enabled.
    /// </summary>
    static IEnumerable<MeshRenderer> FindModels() => SceneObject.FindAll<MeshRenderer>().Where(static renderer => renderer.SceneObject.Name == nameof(DistantBuildings));
}
