namespace Tamberlyn.Game.Tests;

/// <summary>Plays a world, leaves it, and compares all statics with their values in the lobby before it.</summary>
public class WorldResetTests
{
    const string HowToFix = """
        These statics differ from their values before the world. Reset each one beside its field:
            [ModuleInitializer]
            internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () => theField = default;
        Only if it holds nothing of a world (a pool, a cache of content), add it to WorldResetTests.allowed with the reason.
        """;

    /// <summary>Prefixes of "Type.field" that may differ.</summary>
    static readonly string[] allowed =
    [
        // Pools, scratch buffers and reflection caches.
        "Memory.", "LightFlood.", "RecordType.",
        // Change in every frame, in the lobby too.
        "MaterialAnimator.settings", "ThreadSafeEngine.Random",
        // Derived from content alone, and first built when a world loads.
        "BlockMeshFlags.", "Chunk._ChunkMesherModules", "Chunk.materialModule", "EffectTemplates.materials", "FaceUtil.pairs", "Keys.instance",
        "LightGeneration.LightBlockers", "WorldData.AboveLayerMap", "WorldData.DepthToLayer",
        // Chosen before a world begins, by whoever opens it.
        "SessionManager.World", "SessionManager.SaveWorldPeriod",
    ];

    [Fact]
    public void A_world_leaves_no_static_changed()
    {
        // Earlier tests would hide a leak: a flag that they left set has the same value before and after.
        var leaks = FreshStatics.Run(FindLeaks);
        Assert.True(leaks.Remove($"{nameof(WorldResetTests)}.{nameof(DeliberateLeak)}.{nameof(DeliberateLeak.Cells)}"), "The deliberate leak was not found");
        Assert.True(leaks.Count == 0, $"{HowToFix}\n{string.Join('\n', leaks.Select(static leak => $"{leak.Key}: {leak.Value}"))}");
    }

    static Dictionary<string, string> FindLeaks()
    {
        using var game = new Playthrough();
        return game.FindLeaks();
    }

    static class DeliberateLeak
    {
        public static readonly List<Vector3Int> Cells = [];
    }

    sealed class Playthrough : RealGameTest
    {
        public Dictionary<string, string> FindLeaks()
        {
            StartInLobby();
            RunUntil(static () => ChunkCustomMesh.Ready.IsCompleted);
            var before = TakeSnapshot();
            EnterWorld("seed=7 size=small biome=MixedForest hour=23");
            Play();
            LeaveWorld();
            return TakeSnapshot()
                .Where(after => after.Value != before[after.Key])
                .ToDictionary(static after => after.Key, after => DescribeChange(before[after.Key], after.Value));
        }

        /// <summary>A static that this doesn't touch cannot be seen to leak, so a new subsystem adds a few lines.</summary>
        static void Play()
        {
            Drive("""
                key W 0.5
                give torch
                set-block ~2 ~ ~ stone
                aim ~2 ~ ~ -x
                click right
                wait 0.5
                click left
                set-block ~ ~3 ~2 water
                set-block ~-2 ~3 ~ sand
                set-block ~-3 ~ ~-1 dynamite
                aim ~-3 ~ ~-1
                click right
                teleport ~ ~ ~12
                wait 4
                set-block ~ ~1 ~-2 dynamite
                aim ~ ~1 ~-2
                click right
                teleport ~20 ~10 ~
                wait 1
                key Escape
                """);
            DeliberateLeak.Cells.Add(PlayerCell);
        }

        static Dictionary<string, string> TakeSnapshot()
        {
            var game = StaticSnapshot.Take([.. typeof(GameStart).Assembly.GetTypes(), typeof(DeliberateLeak)], static (name, _) => !allowed.Any(name.StartsWith));
            // Of the engine, only the events: a handler that a world left subscribed keeps that world alive.
            var engine = StaticSnapshot.Take(typeof(App).Assembly.GetTypes(), static (_, type) => type.IsSubclassOf(typeof(Delegate)));
            return game.Concat(engine).ToDictionary();
        }

        static string DescribeChange(string before, string after)
        {
            const int Context = 40;
            var start = Math.Max(before.AsSpan().CommonPrefixLength(after) - Context, 0);
            return $"was {Excerpt(before)}, is {Excerpt(after)}";

            string Excerpt(string text) => (start > 0 ? "..." : "") + text[start..Math.Min(start + 3 * Context, text.Length)];
        }
    }
}
