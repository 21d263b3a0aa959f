/*
 * Checks how the options of a session become the state of a world. Open takes the long way: it
 * registers a World scene, applies the parsed options and starts a Runner, so that the test sees
 * what WorldEntity made of them. The other tests skip the session and call a single step, such as
 * ApplyWorldSize or UpdateFogDistance. Much of the input and output lies in statics, so each test
 * sets its input before the step and reads the results after it.
 */
namespace Tamberlyn.Game.Tests.Core.World;

public class WorldSettingsTests : WorldTest
{
    /// <summary>From the settings of a session to a world whose first step of loading is done.</summary>
    void Open(string options, int biome = 0)
    {
        // Two entries, so that index 1 can be told from the default 0. The plato of 7 comes back
        // as the expected height of the clouds.
        WorldData.Instance!.biomeList = [new() { plato = 40, height = 30, scale = 0.01f, octaves = 3, lacunarity = 2, persistence = 0.5f, waterLevel = 60 }, new() { plato = 7 }];
        // The wait at the end of this method watches this static. An entity left here with a name
        // would end it before the new scene has loaded.
        WorldEntity.Instance = null;
        Scenes.Register("World", () =>
        {
            var network = new SceneObject("Network");
            network.Add<NetworkManager>();
            network.Add<Session.NetworkObject>();
            new SceneObject("World").Add<WorldEntity>();
            new SceneObject("Clock").Add<LightDayNight>();
            new SceneObject("Clouds").Add<CloudGeneration>();
        });
        CustomPropertiesNetwork.Register();
        NetworkManager.Instance = null;
        NetworkCheckServer.SetServerCreator(true);
        WorldOptions.Parse(options).Apply();
        // The larger number wins: the default 0 keeps the biome from the text, while 5 gets past
        // the end of the list without going through the parser.
        SessionManager.WorldBiome = Math.Max(SessionManager.WorldBiome, biome);
        new SceneObject("Runner").Add<Session.Runner>().Start(new() { Scene = 0 });
        RunUntil(static () => WorldEntity.Instance is { name.Length: > 0 });
    }

    [Fact]
    public void World_settings_are_read_from_the_session()
    {
        Open("seed=77 size=Medium type=Flat mode=Battle hour=18 biome=1");
        var opened = WorldEntity.Instance!;
        Assert.Equal((77, WorldSize.Medium, WorldType.Flat, WorldMode.Battle), (opened.seed, opened.size, opened.type, opened.mode));
        Assert.True(opened.modeData is { noBuilding: true, noCraft: true, noInventory: false });
        Assert.Same(WorldData.Instance!.biomeList[1], opened.biome);
        // Hour 18 of 24 is 0.75 of a day.
        Assert.Equal(0.75f, LightDayNight.Instance!.realtimeCurrent, 0.001f);
    }

    /// <summary>
    /// With two biomes in the list, number 5 becomes 5 % 2 = 1.
    /// </summary>
    [Fact]
    public void Biome_numbers_past_the_last_wrap_around_and_raise_the_clouds()
    {
        Open("seed=1", biome: 5);
        Assert.Same(WorldData.Instance!.biomeList[1], WorldEntity.Instance!.biome);
        Assert.Equal(7, CloudGeneration.Instance!.Transform.Position.Y);
    }

    /// <summary>
    /// Against the biome's own values in the first row, Flat sets only the scale to 0, Mountains
    /// doubles it, and Empty keeps it but clears height, plato and water level.
    /// </summary>
    [Theory]
    [InlineData(WorldType.Default, 0.01f, 30, 40, 60)]
    [InlineData(WorldType.Flat, 0, 30, 40, 60)]
    [InlineData(WorldType.Mountains, 0.02f, 30, 40, 60)]
    [InlineData(WorldType.Empty, 0.01f, 0, 0, 0)]
    public void The_world_type_changes_the_terrain_noise(WorldType type, float scale, int height, int plato, int water)
    {
        world.biome = new() { plato = 40, height = 30, scale = 0.01f, octaves = 3, lacunarity = 2, persistence = 0.5f, waterLevel = 60 };
        world.type = type;
        world.ApplyWorldProperties();
        Assert.Equal((scale, height, plato, water), (PerlinNoise.Scale, PerlinNoise.Height, PerlinNoise.Plato, PerlinNoise.WaterLevel));
    }

    [Theory]
    [InlineData("biome=Nowhere", "Taiga")]
    [InlineData("size", "seed=7")]
    [InlineData("hour=25", "hour")]
    [InlineData("colour=red", "biome")]
    public void Invalid_world_options_are_explained(string text, string hint) =>
        Assert.Contains(hint, Assert.Throws<StartupException>(() => WorldOptions.Parse(text)).Message);

    /// <summary>
    /// The shifts are powers of two: 16 chunks along Z take 4 bits, and the 16 layers of chunks add
    /// 4 more, which gives 8 for X. Both must grow with the size, or ids of different chunks would
    /// collide.
    /// </summary>
    [Theory]
    [InlineData(WorldSize.Small, 16, 4, 8)]
    [InlineData(WorldSize.Medium, 32, 5, 9)]
    [InlineData(WorldSize.Large, 64, 6, 10)]
    public void The_world_size_determines_block_and_chunk_ids(WorldSize size, int chunks, int shiftY, int shiftX)
    {
        world.size = size;
        world.ApplyWorldSize();
        Assert.Equal((chunks, 16, chunks), (WorldConstants.WorldChunkSizeX, WorldConstants.WorldChunkSizeY, WorldConstants.WorldChunkSizeZ));
        Assert.Equal((shiftY, shiftX), (WorldConstants.WorldChunkShiftY, WorldConstants.WorldChunkShiftX));
        var last = chunks * 16 - 1;
        // The far top corner has the highest id, for Small 16 * 16 * 16 - 1 = 4095, so the ids
        // fill their range without a gap at the end.
        Assert.Equal(chunks * 16 * chunks - 1, ChunkUtil.GetChunkIdByWorldPosition(last, 255, last));
        // One block inside the border on all axes is no edge. Moving only Z to the last block
        // makes it one.
        Assert.False(FaceUtil.WorldEdgedBlockIds.Contains(BlockUtil.GetIndexByWorldPosition(new(last - 1, 254, last - 1))));
        Assert.True(FaceUtil.WorldEdgedBlockIds.Contains(BlockUtil.GetIndexByWorldPosition(new(last - 1, 254, last))));
        Assert.Equal(chunks * 16 * 256 * chunks * 16 - 1, BlockUtil.GetIndexByWorldPosition(new(last, 255, last)));
    }

    /// <summary>
    /// The first value is (radius - 2) * 16, but at least 16, so radius 2 and 1 give the same fog.
    /// The second is an eighth of it and the third is 8 more.
    /// </summary>
    [Theory]
    [InlineData(8, 96, 12, 104, 80)]
    [InlineData(4, 32, 4, 40, 32)]
    [InlineData(2, 16, 2, 24, 16)]
    [InlineData(1, 16, 2, 24, 16)]
    public void The_fog_distance_follows_the_draw_distance(int radius, float fog, float eighth, float more, float less)
    {
        WorldConstants.RadiusDrawChunk = radius;
        WorldFog.UpdateFogDistance();
        Assert.Equal([fog, eighth, more, less], ((string[])["_Fog", "_Fog8", "_FogAdd8", "_FogMore64"]).Select(ShaderGlobals.GetFloat));
    }
}
