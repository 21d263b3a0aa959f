/*
 * Checks that the effects of blocks such as torches follow their chunk and their block, and that
 * explosion particles are used again. EnterAndFindCell enters the world and returns a cell two to
 * the side of the player with its chunk; the tests then set blocks there, hide and show the chunk,
 * and look for effects by the name of their renderer. Showing the chunk is also what brings
 * requests queued by workers into effect.
 */
namespace Tamberlyn.Game.Tests.Core.Particle;

public class BlockEffectTests : RealGameTest
{
    [Theory]
    [InlineData("torch 3", "Torch", 0.15f, 0.435f)]
    [InlineData("torch 4", "Torch", 0, 0)]
    [InlineData("bonfire", "Bonfire", 0, -0.4f)]
    [InlineData("dynamiteTriggered", "Fuse", 0, -0.4f)]
    public void A_block_effect_is_shown_with_its_chunk_and_removed_with_its_block(string block, string effectName, float offsetX, float offsetY)
    {
        var (cell, chunk) = EnterAndFindCell();
        // The offset is measured from the centre of the cell.
        var position = cell + new Vector3(offsetX, offsetY, 0);
        // The stone goes first, so that it already stands beside the cell when the block is set.
        Drive($"set-block ~3 ~ ~ stone\nset-block ~2 ~ ~ {block}");
        var effect = Assert.Single(FindEffects(effectName));
        Assert.Equal(position, effect.Position);

        ChunkGeneration.HideChunk(chunk);
        Assert.Empty(FindEffects(effectName));
        ChunkGeneration.ShowChunk(chunk);
        // The same object must come back, neither a second one nor a new one in its place.
        Assert.Same(effect, Assert.Single(FindEffects(effectName)));
        Assert.Equal(position, effect.Position);

        // The block goes while its effect is hidden. Showing the chunk must not bring back an
        // effect that has lost its block.
        ChunkGeneration.HideChunk(chunk);
        Drive("set-block ~2 ~ ~ air");
        ChunkGeneration.ShowChunk(chunk);
        Assert.Empty(FindEffects(effectName));
    }

    [Fact]
    public void Effects_requested_by_workers_appear_once_and_only_for_the_current_block()
    {
        var (cell, chunk) = EnterAndFindCell();
        var local = cell - chunk.position;
        chunk.SetBlock(local.X, local.Y, local.Z, BlockDataBase.TorchID, updateMinimap: false);
        // Two requests for one cell must give one effect, and the third is for a neighbouring cell
        // that holds no torch. The removal that follows must have no effect either, because the
        // torch is still there.
        ParticleManager.AddPendingParticle(chunk, local, ParticleType.Torch);
        ParticleManager.AddPendingParticle(chunk, local, ParticleType.Torch);
        ParticleManager.AddPendingParticle(chunk, local + Vector3Int.Forward, ParticleType.Torch);
        ParticleManager.DefferedRemoveParticle(local.X, local.Y, local.Z, chunk);
        ChunkGeneration.ShowChunk(chunk);
        Assert.Single(FindEffects("Torch"));

        // With the block gone, the same removal request now takes the effect away.
        chunk.SetBlock(local.X, local.Y, local.Z, BlockDataBase.AirID, updateMinimap: false);
        ParticleManager.DefferedRemoveParticle(local.X, local.Y, local.Z, chunk);
        ChunkGeneration.ShowChunk(chunk);
        Assert.Empty(FindEffects("Torch"));
    }

    [Fact]
    public void A_later_explosion_reuses_the_particles_of_an_earlier_one()
    {
        EnterWorld();
        ExplosionTemplate.Spawn(Player.Transform.Position, radius: 4);
        var effect = SceneObject.FindFirst<DynamiteExplosionRenderingHelper>()!;
        // Noted while the first explosion is fresh, to compare with the second. Counts that grew
        // would mean particles piling up with each use.
        var (counts, size) = (CountParticles(), effect._blowPs.Size);
        // After this time the effect has switched itself off, but the object still exists and can
        // be used again.
        Drive("wait 3.1");
        Assert.False(effect.SceneObject.ActiveSelf);

        var position = Player.Transform.Position + Vector3.UnitX * 9;
        ExplosionTemplate.Spawn(position, radius: 4);
        Assert.True(effect.SceneObject.ActiveSelf);
        Assert.Equal((position, size), (effect.Transform.Position, effect._blowPs.Size));
        Assert.Equal(counts, CountParticles());

        int[] CountParticles() => [.. effect.SceneObject.GetAllInChildren<ParticleSystem>().Select(static particles => particles.ParticleCount)];
    }

    /// <summary>
    /// FindAll doesn't return effects of a hidden chunk, which is why the tests can take an empty
    /// result for hidden or removed.
    /// </summary>
    static IEnumerable<Transform> FindEffects(string name) =>
        SceneObject.FindAll<MeshRenderer>().Where(renderer => renderer.Name == name).Select(static renderer => renderer.Transform);

    (Vector3Int Cell, Chunk Chunk) EnterAndFindCell()
    {
        EnterWorld();
        Drive("teleport 100 ~ 100\nset-block ~1 ~ ~1 stone");
        var cell = PlayerCell + new Vector3Int(2, 0, 0);
        var chunk = ChunkProvider.TryGetChunk(cell)!;
        // The tests hide and show this chunk, so its entity must exist before they start.
        RunUntil(() => chunk.entity is not null);
        return (cell, chunk);
    }
}
