namespace Tamberlyn.Game.Tests.Core.World;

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
        "BlockRaycast.", "Memory.", "LightFlood.", "RecordType.",
        // Change in every frame, in the lobby too.
        "MaterialAnimator.settings", "ThreadSafeEngine.Random",
        // Derived from content alone, and first built when a world loads.
        "BlockMeshFlags.", "ChunkCustomMesh.models", "Chunk._ChunkMesherModules", "Chunk.materialModule", "EffectTemplates.materials", "FaceUtil.pairs", "Keys.instance", "NicknameRules.lookAlikes",
        "LightGeneration.LightBlockers", "VehicleLamps.", "WorldData.AboveLayerMap", "WorldData.DepthToLayer",
        "ContentTranslations.",
        // One handler for each visible label; the lobby shows some only at times.
        "LocalizationManager.LanguageChanged",
        // Belongs to the run: the queue of log lines.
        "EventLogFile.",
        // Chosen before a world begins, by whoever opens it.
        "SessionManager.WorldName", "SessionManager.SaveWorldPeriod", "NetworkSettings.instance",
        // The player's settings, which remember the camera view and the last session.
        "PlayerPrefs.openStore", "SettingsManager.cameraView", "SettingsManager.allSettings",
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

    sealed class Playthrough : GuestTest
    {
        public Dictionary<string, string> FindLeaks()
        {
            var leaks = new Dictionary<string, string>();
            StartInLobby();
            RunUntil(static () => ChunkCustomMesh.Ready.IsCompleted);
            var before = TakeSnapshot();
            // Compared after each world, since the next one may overwrite what the last one left.
            foreach (var play in (Action[])[PlayBuilding, PlaySurvival, PlaySavedWorld, PlayAsGuest])
            {
                play();
                LeaveWorld();
                foreach (var (name, after) in TakeSnapshot().Where(after => after.Value != before[after.Key]))
                    leaks.TryAdd(name, $"after {play.Method.Name}, {DescribeChange(before[name], after)}");
            }
            return leaks;
        }

        // A static that no Play method touches cannot be seen to leak, so a new subsystem adds a few lines to one of them.
        void PlayBuilding()
        {
            EnterWorld("seed=7 size=small biome=MixedForest hour=23");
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

        /// <summary>Ends with the player dead, in third person, in a storm, with a lever pulled and a chest open.</summary>
        void PlaySurvival()
        {
            // The chest is filled before the storm, whose tornadoes may carry the player away from it.
            EnterWorld("seed=7 size=small biome=Steppe type=Flat bare=true mode=Survival name=Saved");
            Drive("""
                wait-for loaded = true
                spawn cow ~-6 ~ ~-6
                start-quest 6
                villager citizenIdle ~-6 ~ ~-3
                pet dog
                vehicle kart ~6 ~ ~-6
                set-block ~-2 ~ ~ chest
                open-chest ~-2 ~ ~
                close-chest stone 5
                weather supercell
                wait-for overcast > 0.5
                lightning ~5 ~ ~20
                tornado ~ ~ ~30
                set-block ~-2 ~ ~4 bonfire
                set-block ~4 ~ ~ lava
                set-block ~ ~ ~2 lever
                set-block ~ ~ ~3 wire
                set-block ~1 ~ ~3 fireworks
                aim ~ ~ ~2
                click right
                open-chest ~-2 ~ ~
                say "hello"
                console "add_exp 150"
                key C
                key Z
                save
                fill ~ ~ ~ ~ ~2 ~ water
                wait 1
                console "suicide"
                wait-for dead = true
                """);
        }

        static void PlaySavedWorld() => Drive("""
            click object Continue
            wait-for world = ready
            expect world-name = Saved
            wait 1
            """);

        void PlayAsGuest()
        {
            var host = Host();
            host.Drive("set-block ~2 ~ ~ chest\nweather rain\nbot ~5 ~ ~");
            Join();
            Drive($"teleport {host.Read("cell")}");
            // The master lends a chest only to a player nearby.
            host.Drive($"wait-for position-of {Player.Nickname} = {Read("position")} within 2");
            Drive($"""
                wait-for players = 2
                wait-for bot-name 0 != none
                wait-for weather != none
                set-block ~ ~3 ~2 water
                open-chest ~2 ~ ~
                wait-for chest-open = true
                say "hello"
                friend ask {host.Read("user-id")}
                """);
            host.Drive($"console \"mute {Player.Nickname}\"");
            Drive("wait-for muted = true");
        }

        static Dictionary<string, string> TakeSnapshot()
        {
            var game = StaticSnapshot.Take([.. typeof(GameStart).Assembly.GetTypes(), .. typeof(Chunk).Assembly.GetTypes(), .. typeof(PlayerPrefs).Assembly.GetTypes(), typeof(DeliberateLeak)], static (name, _) => !allowed.Any(name.StartsWith));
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
