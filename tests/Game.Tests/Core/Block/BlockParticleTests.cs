/*
 * Checks the particles of a broken block: air and the empty block give none, while stone gives one
 * burst with its texture and the light of its place, gone after 90 frames.
 */
namespace Tamberlyn.Game.Tests.Core.Block;

public class BlockParticleTests : WorldTest
{
    [Fact]
    public void Break_particles_have_the_blocks_texture_and_light_and_expire()
    {
        var cell = new Vector3Int(40, Ground + 1, 40);
        // The light is set before spawning, as the burst takes its start color from it: 0.5 gives
        // half gray with full opacity.
        LightDayNight.sunLightValue = 0.5f;
        BlockUtil.SpawnBlockParticles(BlockDataBase.AirID, cell);
        BlockUtil.SpawnBlockParticles(BlockDataBase.EmptyID, cell);
        Assert.Empty(Bursts());

        BlockUtil.SpawnBlockParticles(Stone, cell);
        var burst = Assert.Single(Bursts());
        Assert.Same(BlockDataBase.Instance.stone.particle, burst.SharedMaterial!.MainTexture);
        Assert.Equal(new Color(0.5f, 0.5f, 0.5f, 1), burst.StartColor);
        Assert.True(burst.ParticleCount > 0);

        RunFrames(90);
        Assert.Empty(Bursts());
    }

    static ParticleSystem[] Bursts() => [.. SceneObject.FindAll<ParticleSystem>()];
}
