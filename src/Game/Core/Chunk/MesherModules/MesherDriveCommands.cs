/*
 * Lets a drive script swap the mesher preset of a running world and learn when the chunks have
 * been rebuilt. Register ties the command to the Switch coroutine and publishes the same idle test
 * that Switch waits on before and after its work.
 */
using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Drive commands for comparing the mesher presets; tools/drives/README.md lists them.</summary>
static class MesherDriveCommands
{
    /// <summary>
    /// Both halves must be at rest: the mesher's own work and the queue of coroutines.
    /// </summary>
    static bool IsIdle => WorldGeneration.IsMesherIdle && !CoroutineQueue.QueueInWork;

    public static void Register()
    {
        DriveCommands.Register("mesher PRESET [shadows]", static line =>
        {
            var (name, hasShadows) = (line.Word(1), line.IsKeyword(2, "shadows"));
            // The words are read at once, but the name is parsed when the returned delegate is
            // called, so an unknown preset throws then. Enum.Parse is case-sensitive here: "Cool"
            // works, "cool" throws.
            return () => Switch(Enum.Parse<Chunk.ModuleType>(name), hasShadows);
        });
        DriveValues.Register("meshing", static () => IsIdle ? "idle" : "busy");
    }

    static IEnumerator Switch(Chunk.ModuleType preset, bool hasShadows)
    {
        // The stage list and the material module are static and serve all chunks, so a swap during
        // meshing could pair buffers from one preset with materials of another.
        yield return Wait.Until(static () => IsIdle);
        // Has to precede the choice of preset, because SetMaterialModule reads this setting to
        // pick the materials of Array2DCoolGreedy.
        SettingsManager.IsShadowsEnabled = hasShadows;
        yield return ThreadSafeEngine.SetModule(preset);
        SettingsManager.UpdateShadowDistance(WorldConstants.RadiusDrawChunk);
        ChunkEntityPool.ReloadShaders();
        // Starts from the chunks that have an entity and queues their spawned neighbours too, even
        // those without an entity. With no chunk table the loop does nothing.
        foreach (var chunk in ChunkProvider.Chunks ?? [])
            if (chunk is { entity: not null })
                // Presets differ in which chunk draws a border face.
                foreach (var part in chunk.neighbors.Append(chunk))
                    if (part is { isSpawned: true })
                        WorldGeneration.AddToMesherShow(part);
        // Keeps the command unfinished until the queued chunks are meshed, so a step that waits
        // for it meets the new preset.
        yield return Wait.Until(static () => IsIdle);
    }
}
