/*
 * Bursts of block-textured particles for breaking, hitting, stepping and eating. A spawn method
 * first asks FindParticle for a texture and quietly does nothing if there is none. Prepare then
 * creates the burst from a template, places it and tints it, but leaves starting it to the caller,
 * so last changes to colour or layer go between Prepare and Play.
 */
namespace Tamberlyn.Game;

public static partial class BlockUtil
{
    const int InHandLayer = 13;

    public static bool isDebug;
    public static Color debugColor = Color.White;
    public static int debugPrio = -1;

    /// <summary>Spawns the debris of a broken block.</summary>
    public static void SpawnBlockParticles(ushort id, Vector3Int position)
    {
        if (FindParticle(id) is not { } texture)
            return;
        var bits = Prepare(BurstTemplates.Break, id, texture, position, position);
        if (id == BlockDataBase.FireID)
        {
            // Sparks are emissive and ignore the cell's light.
            bits.Transform.LocalScale *= 0.5f;
            // Replaces the grey that Prepare took from the light of the cell.
            bits.StartColor = Color.White;
            bits.Facing = ParticleFacing.Camera;
        }
        bits.Play();
    }

    /// <summary>Spawns debris at an exact position, for splashes and heavy hits.</summary>
    public static void SpawnBlockParticles(byte id, Vector3Int position, Vector3 realPos)
    {
        if (FindParticle(id) is { } texture)
            Prepare(BurstTemplates.Break, id, texture, position, realPos).Play();
    }

    /// <summary>Spawns a few particles where a block is hit or stepped on.</summary>
    public static void SpawnSmallBlockParticles(ushort id, Vector3Int position, Vector3 realPos)
    {
        if (FindParticle(id) is { } texture)
            Prepare(BurstTemplates.Small, id, texture, position, realPos).Play();
    }

    /// <summary>Crumbs or drops of what the local player eats or drinks.</summary>
    public static void SpawnEatParticles(byte id, Vector3Int position, Vector3 realPos, Transform parent)
    {
        if (FindParticle(id) is not { } texture)
            return;
        // Null as soon as one link is missing or the active slot holds something other than food;
        // the crumbs then use the block's own texture.
        var food = PlayerEntity.Instance.OrNull()?.playerInterface.OrNull()?.quickbarView.OrNull()?.GetActiveEntry()?.slot?.baseData as ItemFoodData;
        var crumbs = Prepare(BurstTemplates.Eat, id, food?.particle ?? texture, position, realPos, parent);
        crumbs.SceneObject.Layer = InHandLayer;
        crumbs.Play();
    }

    /// <summary>
    /// Air is ruled out before the lookup. An unknown block or one without a particle texture also
    /// gives null, which callers take as nothing to spawn.
    /// </summary>
    static Texture2D? FindParticle(int id) => IsAir(id) ? null : BlockDataBase.blockDb[id]?.particle;

    /// <summary>
    /// The cell only decides the light, while place is where the burst appears, so the two may
    /// differ.
    /// </summary>
    static ParticleSystem Prepare(string path, int id, Texture2D texture, Vector3Int cell, Vector3 place, Transform? parent = null)
    {
        var burst = Assets.Load<Template>(path)!.Instantiate(parent);
        burst.Transform.Position = place;
        var bits = burst.Get<ParticleSystem>()!;
        bits.Material!.MainTexture = texture;
        var light = LightDayNight.GetMaxLight(cell);
        // Light becomes an opaque grey: 0.5 gives (0.5, 0.5, 0.5), which darkens the debris to
        // match its surroundings.
        bits.StartColor = new Color(light, light, light, 1);
        if (isDebug)
        {
            var (sun, block) = LightProvider.GetLight(cell.X, cell.Y, cell.Z);
            Log.D($"Particle at:{cell} id:{id} light:{sun}/{block} : result:{light}", debugColor, debugPrio, 8);
        }
        return bits;
    }
}
