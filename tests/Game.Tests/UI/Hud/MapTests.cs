/*
 * Checks the slope rule by itself and the maps in a running game. Most tests steer the game
 * through text scripts given to Drive, then compare map pixels or scene objects with values worked
 * out from MapColors or from where things were placed. A world has to be entered or generated
 * first, because MapColors is built on WorldEntity.Instance. In a script, ~ stands for a
 * coordinate relative to the player.
 */
namespace Tamberlyn.Game.Tests.UI.Hud;

public class MapTests : SurvivalTest
{
    /// <summary>
    /// The own height is 5 in every case, and the largest difference wins whether it goes up or
    /// down. With 4, 2, 2, 5 the differences are -1, -3, -3 and 0: the tie between minusZ and
    /// minusX goes to the Z axis, and lower ground at minusZ gives the same Sn as higher ground at
    /// plusZ.
    /// </summary>
    [Theory]
    [InlineData(5, 5, 5, 5, MapColors.CliffType.None)]
    [InlineData(3, 3, 3, 3, MapColors.CliffType.Ns)]
    [InlineData(7, 5, 5, 5, MapColors.CliffType.Sn)]
    [InlineData(4, 2, 2, 5, MapColors.CliffType.Sn)]
    [InlineData(4, 4, 2, 8, MapColors.CliffType.We)]
    [InlineData(4, 4, 4, 1, MapColors.CliffType.Ew)]
    public void The_steepest_neighbor_decides_the_slope(int plusZ, int minusZ, int minusX, int plusX, MapColors.CliffType expected) =>
        Assert.Equal(expected, MapColors.CheckCliff(5, plusZ, minusZ, minusX, plusX));

    [Fact]
    public void The_mini_map_shows_placed_blocks_around_the_player_while_the_map_is_held()
    {
        EnterSurvival();
        // The pixel at Center, Center shows the player's own column, so offsets from it equal
        // block offsets in the world.
        const int Center = MiniMap.Side / 2;
        var (texture, stone) = (Local.playerInterface.miniMap.MapTexture, (Pixel)BlockDataBase.Instance.stone.mapColor with { A = 255 });
        Drive("teleport 10 ~ 100\nset-block ~3 ~ ~5 stone\nexpect no object MiniMap\ngive map\nwait-for \"10, \"\nwait 1.5");
        Assert.Equal(stone, texture[Center + 3, Center + 5]);
        // The offsets 3 and 5 differ so that a texture with X and Z exchanged would fail here.
        Assert.NotEqual(stone, texture[Center + 5, Center + 3]);
        // The player stands at x 10, so ten pixels to the left is column 0, still opaque, and
        // eleven pixels to the left is column -1, which stays transparent.
        Assert.Equal((0, 255), (texture[Center - 11, Center].A, texture[Center - 10, Center].A));

        // Kept pixels scroll with the player, and the uncovered edges are drawn in the same frame.
        var colors = new MapColors(WorldEntity.Instance!);
        // Two short moves in opposite directions leave pixels to be kept, and the last one goes
        // far from them.
        foreach (var (x, z) in ((int, int)[])[(14, 97), (7, 109), (200, 250)])
        {
            Drive($"teleport {x} ~ {z}");
            RunFrames(2);
            // Pixels are stored row by row: i % Side is the X offset and i / Side the Z offset, so
            // index Center * Side + Center gives the column x, z. Comparing the whole texture also
            // catches kept pixels that were shifted wrongly.
            Assert.Equal(Enumerable.Range(0, texture.Pixels.Length).Select(i => colors.GetMiniMapColor(x - Center + i % MiniMap.Side, z - Center + i / MiniMap.Side)), texture.Pixels.ToArray());
        }
        // A block that changes while the player stands still has to reach the map as well.
        Drive("set-block ~1 ~ ~ stone");
        RunUntil(() => texture[Center + 1, Center] == stone);
        CharacterSystem.SpawnCharacterAt(PlayerCell + new Vector3Int(6, 0, 0), CharacterDataBase.Find("robberIdle")!.id);
        RunUntil(static () => Local.playerInterface.miniMap.SceneObject.GetAllInChildren<Image>().Any(static image => image is { SceneObject.Name: "Marker", Color.R: 0.5f }));
        Drive("key Digit2\nexpect no object MiniMap");
    }

    [Fact]
    public void The_world_map_draws_every_column_without_unpacking_chunks_and_zooms_within_its_limits()
    {
        EnterSurvival(SurvivalWorld.Replace("small", "medium"));
        var (map, ground) = (Local.playerInterface.worldMap, PlayerCell + Vector3Int.Down);
        // The block replaced is the ground beside the player, one below the feet, so the surface
        // colour of that column changes.
        Drive("set-block ~1 ~-1 ~ stone\nwait-for meshing = idle");
        var colors = new MapColors(WorldEntity.Instance!);
        var expected = colors.GetWorldMapColor(ground.X + 1, ground.Z);
        // The rest of the test proves something only if stone can be told from the untouched
        // ground.
        Assert.NotEqual(colors.GetWorldMapColor(ground.X, ground.Z), expected);
        var chunk = ChunkProvider.Get(ground.X + 1, ground.Y, ground.Z)!;
        // A single call need not leave the chunk packed, so packing is tried again until it has.
        RunUntil(() =>
        {
            chunk.Pack();
            return chunk.IsPacked;
        });
        Assert.Equal(expected, colors.GetWorldMapColor(ground.X + 1, ground.Z));
        // Reading the colour must work on the packed data, since unpacking a chunk for each column
        // would be costly on a whole map.
        Assert.True(chunk.IsPacked);

        // What stands on the ground is shown only where the ground itself was built.
        Drive("set-block ~1 ~ ~ sand");
        Assert.Equal(expected, colors.GetWorldMapColor(ground.X + 1, ground.Z));
        // No block changes between these two checks, so the different colour comes from
        // basedOnSnapshot alone.
        WorldEntity.Instance!.basedOnSnapshot = "template";
        Assert.NotEqual(expected, colors.GetWorldMapColor(ground.X + 1, ground.Z));
        WorldEntity.Instance!.basedOnSnapshot = "";

        Drive($"key M\nwait-for world-map = ready\nexpect \"{Player.Nickname}\"");
        Assert.Equal(expected, map.MapTexture![ground.X + 1, ground.Z]);
        // A default pixel would be a column that was never drawn.
        Assert.False(map.MapTexture.Pixels.Contains(default(Pixel)));
        // The second ZoomOut finds the factor already at 2 and must leave it there. One turn of
        // the wheel over the map then leads from 2 back to 4.
        foreach (var (gesture, zoom) in new[] { ("click object ZoomIn", 4), ("click object ZoomOut", 2), ("click object ZoomOut", 2), ("mouse 640 300\nwheel 1", 4) })
        {
            Drive(gesture);
            Assert.Equal(zoom, map.ZoomFactor);
        }
    }

    [Fact]
    public void The_world_map_shows_villages_that_are_far_away()
    {
        using var generated = new GeneratedWorld(WorldBiome.MixedForest, 7);
        // Every column under a house, counted once even where footprints overlap.
        var columns = (from house in VillageSystemStandard.Instance!.villageSystem.builtHouses
                       from x in Enumerable.Range(house.Corner.X, house._data.sizeX)
                       from z in Enumerable.Range(house.Corner.Z, house._data.sizeZ)
                       select (X: x, Z: z)).Distinct().ToArray();
        var colors = new MapColors(WorldEntity.Instance!);
        // These colours must be read before Generate runs, while they can still come from the
        // village plan instead of placed blocks.
        var planned = Array.ConvertAll(columns, column => colors.GetWorldMapColor(column.X, column.Z));
        // Many columns share a chunk, so Distinct keeps each chunk from being generated
        // repeatedly.
        GeneratedWorld.Generate((from column in columns from y in Enumerable.Range(0, WorldConstants.WorldChunkSizeY) select ChunkProvider.SafeGet(column.X, y * 16, column.Z)!).Distinct(), isNear: true);
        var built = Array.ConvertAll(columns, column => colors.GetWorldMapColor(column.X, column.Z));
        Assert.Empty(columns.Where((_, i) => planned[i] != built[i]));
    }

    [Fact]
    public void The_world_map_shows_where_a_dead_player_lost_things_until_they_are_found()
    {
        EnterSurvival();
        // Remembered before the first death, because the player comes back to life and is moved
        // elsewhere afterwards.
        var place = PlayerCell;
        Drive("""
            give stone 3
            console "suicide"
            wait-for dead = true
            wait 0.1
            respawn
            wait-for dead = false
            teleport 10 ~ 100
            key M
            wait-for object LostItems
            key M
            """);
        Drive("give dirt 3\nconsole \"suicide\"\nwait-for dead = true\nwait 0.1\nrespawn\nwait-for dead = false");
        // The positions are in the order of the deaths: the stone lies at the starting place, the
        // dirt at x 10.
        Assert.Equal([place.X, 10], Local.LostItemsPositions.Select(static position => (int)MathF.Round(position.X)));
        Drive("key M\nwait-for object LostItems");
        Assert.Equal(2, SceneObject.FindAll<Image>().Count(static icon => icon.SceneObject.Name == "LostItems"));
        // Picking up the dirt removes only the mark of the second death.
        Drive("key M\nteleport 10 ~ 100\nwait-for item-count dirt = 3\nwait 0.1");
        Assert.Equal(place.X, Assert.Single(Local.LostItemsPositions).X, 1f);
        // Waiting for WorldMiniMap first makes sure the map is open, since a closed map would show
        // no LostItems either.
        Drive($"teleport {place.X} {place.Y} {place.Z}\nwait-for drops = 0\nwait 0.1\nkey M\nwait-for object WorldMiniMap\nexpect no object LostItems");
    }
}
