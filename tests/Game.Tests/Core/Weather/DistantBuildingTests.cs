/*
 * Checks the models that stand in for distant buildings, from two sides. Two tests build in a
 * running world and look for the renderers through FindModels, waiting with RunUntil because the
 * models need some frames to appear. The other two fill a small BuildingCells grid themselves,
 * call Complete after the last SetBlock, and only then read blocks, light or the result of Widen.
 */
namespace Tamberlyn.Game.Tests.Core.Weather;

public sealed class DistantBuildingTests : RealGameTest
{
    [Fact]
    public void What_players_build_is_seen_from_afar_at_once_and_after_the_next_loading()
    {
        const string World = FlatWorld + " name=Tower";
        EnterWorld(World);
        // The fill below reaches up to this cell. Cubes are centred on whole coordinates, so its
        // upper face lies at top + 0.5.
        var top = Vector3Int.CellOf(LocalPlayer.Instance!.Entity.Transform.Position).Y + 30;
        Drive("fill ~8 ~ ~8 ~11 ~30 ~11 stone");
        RunUntil(() => FindHighest() > top);
        LeaveWorld();
        // The same name as before leads back to the world with the tower in it.
        EnterWorld(World);
        RunUntil(() => FindHighest() > top);
        Assert.Equal(top + 0.5f, FindHighest(), 0.01f);

        // Without a model the result is 0 instead of an exception, so polling can begin before the
        // first one exists.
        static float FindHighest() => FindModels().Select(static renderer => renderer.Bounds.Max.Y).DefaultIfEmpty().Max();
    }

    [Fact]
    public void Distant_houses_replace_those_that_are_not_loaded_and_no_others()
    {
        EnterWorld();
        var eye = LocalPlayer.Instance!.Entity.Transform.Position;
        foreach (var distance in (int[])[8, 90])
            Drive($"fill ~{distance} ~ ~ ~{distance + 3} ~5 ~3 stone");
        // Assert.All passes on an empty sequence, so a visible model must exist first. The house
        // 90 cells away lies beyond the limit of 60, the one 8 cells away does not.
        RunUntil(static () => FindModels().Any(static renderer => renderer.Enabled));
        Assert.All(FindModels().Where(static renderer => renderer.Enabled), renderer => Assert.True(renderer.Bounds.Center.X > eye.X + 60));
    }

    [Fact]
    public void A_closed_room_is_filled_but_its_lamp_still_shines_out_of_the_window()
    {
        EnterWorld();
        var stone = DriveArguments.FindBlock("stone").GetID();
        foreach (var isOpen in (bool[])[false, true])
        {
            // The shell takes up cells 3 to 7, 2 to 6 and 3 to 7. The torch hangs in its middle,
            // and the window at (3, 4, 5) replaces a stone of the wall.
            using var cells = new BuildingCells(Vector3Int.Up * 200, new(11, 9, 11));
            foreach (var cell in CellBox.OfSize(new(5, 5, 5)))
                if (cell is { X: 0 or 4 } or { Y: 0 or 4 } or { Z: 0 or 4 })
                    cells.SetBlock(cell.X + 3, cell.Y + 2, cell.Z + 3, (ushort)stone, 0);
            cells.SetBlock(5, 4, 5, (ushort)DriveArguments.FindBlock("torch").GetID(), 0);
            cells.SetBlock(3, 4, 5, isOpen ? (ushort)BlockDataBase.AirID : (ushort)DriveArguments.FindBlock("glassWhite").GetID(), 0);
            cells.Complete();
            Assert.Equal(isOpen ? BlockDataBase.AirID : stone, cells.GetBlock(cells.IndexOf(new(4, 4, 4))));
            // The shift drops the lower four bits of the light value.
            Assert.InRange(cells.GetLight(cells.IndexOf(new(3, 4, 5))) >> 4, 8, 14);
        }
    }

    [Fact]
    public void The_simpler_model_keeps_what_carries_something_and_the_walls_of_rooms()
    {
        EnterWorld();
        var (stone, fence, plank) = (Find("stone"), Find("fenceWood"), Find("plankOak"));
        using var cells = new BuildingCells(Vector3Int.Up * 200, new(24, 12, 12));
        // A trunk with a crown, a flag on a pole, a low fence and a room with a floor of planks.
        Fill(new(2, 1, 2), new(1, 4, 1), stone);
        Fill(new(1, 5, 1), new(3, 1, 3), stone);
        Fill(new(7, 1, 3), new(1, 6, 1), fence);
        Fill(new(7, 7, 2), new(1, 2, 2), stone);
        Fill(new(3, 1, 9), new(6, 1, 1), fence);
        // Later fills overwrite earlier ones, so the solid box must come before its floor and the
        // air inside.
        Fill(new(12, 1, 2), new(8, 6, 8), stone);
        Fill(new(13, 1, 3), new(6, 1, 6), plank);
        Fill(new(13, 2, 3), new(6, 4, 6), BlockDataBase.AirID);
        cells.Complete();
        using var wide = cells.Widen(SimilarCubes.CreateTable());
        // The room starts at X = 12, so the filter leaves only the trunk and the pole; the low
        // fence, which carries nothing, must be absent.
        Assert.Equal([new(2, 1, 2), new(7, 1, 3)], wide.Posts.Where(static post => post.Position.X < 12).Select(static post => post.Position));
        // Two cells become one along X and Z: the room at 12 to 19 by 2 to 9 becomes 6 to 9 by 1
        // to 4. The rim of this layer stays stone.
        Assert.All(CellBox.OfSize(new(4, 1, 4)), cell => Assert.Equal(cell is { X: 0 or 3 } or { Z: 0 or 3 } ? stone : plank, wide.GetBlock(wide.IndexOf(cell + new Vector3Int(6, 3, 1)))));

        static ushort Find(string name) => (ushort)DriveArguments.FindBlock(name).GetID();

        void Fill(Vector3Int corner, Vector3Int size, int block)
        {
            foreach (var cell in CellBox.OfSize(size))
                cells.SetBlock(corner.X + cell.X, corner.Y + cell.Y, corner.Z + cell.Z, (ushort)block, 0);
        }
    }

    /// <summary>
    /// Includes disabled renderers; callers that want only visible models filter them.
    /// </summary>
    static IEnumerable<MeshRenderer> FindModels() => SceneObject.FindAll<MeshRenderer>().Where(static renderer => renderer.SceneObject.Name == nameof(DistantBuildings));
}
