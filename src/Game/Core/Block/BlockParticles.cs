namespace Tamberlyn.Game;

/// <summary>The debris of blocks and the crumbs of food.</summary>
static class BlockParticles
{
    extension(BlockUtil)
    {
        /// <summary>Spawns the debris of a broken block.</summary>
        public static void SpawnBlockParticles(ushort id, Vector3Int position)
        {
            if (FindParticleTexture(id) is not { } texture)
                return;
            var particles = CreateParticles(BurstTemplates.Break, id, texture, position, position);
            if (id == BlockDataBase.FireID)
            {
                // Sparks are emissive and ignore the cell's light.
                particles.Transform.LocalScale *= 0.5f;
                particles.StartColor = Color.White;
                particles.Facing = ParticleFacing.Camera;
            }
            particles.Play();
        }

        /// <summary>Spawns debris at an exact position, for splashes and heavy hits.</summary>
        public static void SpawnBlockParticles(byte id, Vector3Int position, Vector3 realPos)
        {
            if (FindParticleTexture(id) is { } texture)
                CreateParticles(BurstTemplates.Break, id, texture, position, realPos).Play();
        }

        /// <summary>Spawns a few particles where a block is hit or stepped on.</summary>
        public static void SpawnSmallBlockParticles(ushort id, Vector3Int position, Vector3 realPos)
        {
            if (FindParticleTexture(id) is { } texture)
                CreateParticles(BurstTemplates.Small, id, texture, position, realPos).Play();
        }

        /// <summary>Crumbs or drops of what the local player eats or drinks.</summary>
        public static void SpawnEatParticles(byte id, Vector3Int position, Vector3 realPos, Transform parent)
        {
            if (FindParticleTexture(id) is not { } texture)
                return;
            var food = LocalPlayer.Instance?.playerInterface.quickbarView.OrNull()?.GetActiveEntry()?.slot?.baseData as ItemFoodData;
            var crumbs = CreateParticles(BurstTemplates.Eat, id, food?.particle ?? texture, position, realPos, parent);
            crumbs.SceneObject.Layer = RenderLayers.Hands;
            crumbs.Play();
        }

        static Texture2D? FindParticleTexture(int id) => BlockUtil.IsAir(id) ? null : BlockDataBase.blockDb[id]?.particle;

        static ParticleSystem CreateParticles(string path, int id, Texture2D texture, Vector3Int cell, Vector3 position, Transform? parent = null)
        {
            var burst = Assets.Load<Template>(path)!.Instantiate(parent);
            burst.Transform.Position = position;
            var particles = burst.Get<ParticleSystem>()!;
            particles.Material!.MainTexture = texture;
            var light = LightDayNight.GetMaxLight(cell);
            particles.StartColor = new Color(light, light, light, 1);
            if (BlockUtil.isDebug)
            {
                var (sun, block) = LightProvider.GetLight(cell.X, cell.Y, cell.Z);
                Log.D($"Particle at:{cell} id:{id} light:{sun}/{block} : result:{light}", BlockUtil.debugColor, BlockUtil.debugPrio, 8);
            }
            return particles;
        }
    }
}
