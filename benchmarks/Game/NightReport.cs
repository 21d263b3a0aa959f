using System.Diagnostics;
using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>
/// Spends three nights in the open, from the second one on, in worlds of all landscapes and difficulties, and prints who attacked. The player stays
/// where new players start, has a wooden sword and hits whoever comes within reach.
/// </summary>
static class NightReport
{
    const int Nights = 3, ParallelWorlds = 4;

    /// <summary>As a fraction of the day, a little before the enemies grow bold.</summary>
    const float Dusk = 0.8f;

    /// <summary>From then until the morning.</summary>
    const float NightSeconds = 480;

    const double FrameSeconds = 1 / 30.0;

    /// <summary>In chunks; the lowest one that players can choose.</summary>
    const int ViewDistance = 4;

    const float ReachDistance = 4;

    static readonly int[] seeds = [2, 3];

    static LocalPlayer Local => LocalPlayer.Instance!;

    static PlayerEntity Player => Local.Entity;

    /// <param name="args">The names of landscapes; all without any. With "idle" among them, the player doesn't fight back.</param>
    public static void Run(string[] args)
    {
        if (args is ["world", ..])
        {
            PlayWorld(Enum.Parse<WorldBiome>(args[1]), int.Parse(args[2]), Enum.Parse<WorldDifficulty>(args[3]), isIdle: args[4] == "idle");
            return;
        }
        var isIdle = args.Contains("idle");
        var biomes = args.Where(static name => name != "idle").Select(Enum.Parse<WorldBiome>).ToArray();
        var worlds = from biome in biomes.Length > 0 ? biomes : Enum.GetValues<WorldBiome>()
                     from seed in seeds
                     from difficulty in Enum.GetValues<WorldDifficulty>()
                     select $"nights world {biome} {seed} {difficulty} {(isIdle ? "idle" : "fighting")}";
        // A process for each, as a world uses the game's static state.
        foreach (var line in worlds.AsParallel().AsOrdered().WithDegreeOfParallelism(ParallelWorlds).WithMergeOptions(ParallelMergeOptions.NotBuffered).Select(PlayInProcess))
            Console.WriteLine(line);
    }

    static string PlayInProcess(string arguments)
    {
        using var process = Process.Start(new ProcessStartInfo("dotnet", $"exec \"{typeof(NightReport).Assembly.Location}\" {arguments}") { RedirectStandardOutput = true })!;
        var lines = process.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
        return Array.FindLast(lines, static line => line.StartsWith('|')) ?? $"| {arguments} failed: {lines.LastOrDefault()}";
    }

    static void PlayWorld(WorldBiome biome, int seed, WorldDifficulty difficulty, bool isIdle)
    {
        var folder = Directory.CreateTempSubdirectory("tamberlyn-nights").FullName;
        App.Start(new EngineOptions { Name = "Tamberlyn", Headless = true, DataFolder = folder });
        PlayerPrefs.SetBool("TERM_OF_USE_KEY", true);
        SettingsManager.ViewDistance = ViewDistance;
        GameStart.Begin(WorldOptions.Parse($"seed={seed} size=small biome={biome} mode=Survival").Open);
        while (!(WorldEntity.IsGameReady && PlayerEntity.Instance is { IsLoaded: true }
            && WorldGeneration.CurrentRadiusDrawn >= WorldConstants.RadiusDrawChunk && !CoroutineQueue.QueueInWork))
        {
            FrameLoop.Run(FrameSeconds);
            Thread.Sleep(2);
        }
        WorldEntity.Instance!.difficulty = difficulty;
        var results = Enumerable.Range(1, Nights).Select(day => PlayNight((byte)day, isIdle));
        Console.WriteLine($"| {biome,-17} {seed} | {difficulty,-6} | {string.Join(" | ", results)} |");
        App.Stop();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Lists the attackers, and what they did to a player who was well at dusk.</summary>
    static string PlayNight(byte day, bool isIdle)
    {
        if (Player.isNetDied)
            Local.playerInterface.deathView.Respawn();
        while (Player.isNetDied)
            FrameLoop.Run(FrameSeconds);
        Player.RestoreStats();
        Local.HealPlayerLPC();
        Local.QuickBar.ClearAll();
        PlayerDriveCommands.Give(DriveArguments.FindItemOrBlock("swordWood"), 1);
        var clock = LightDayNight.Instance!;
        (clock.daysPassed, clock.realtimeCurrent) = (day, Dusk);
        var (attackers, lost, lastHealth) = (new HashSet<(Component, string Kind)>(), 0, Player.stateData.health);
        for (var end = Time.Now + NightSeconds; Time.Now < end && !Player.isNetDied;)
        {
            // Hunger and thirst are no danger of the night.
            (Player.stateData.hunger, Player.stateData.thirst) = (20, 20);
            var enemy = FindEnemy();
            if (!isIdle)
                Fight(enemy);
            FrameLoop.Run(FrameSeconds);
            var health = Player.stateData.health;
            lost += Math.Max(lastHealth - health, 0);
            lastHealth = health;
            // Whoever was killed and has come back has a new object.
            if (enemy is not null)
                attackers.Add(enemy is Creature creature ? (creature.creatureEntity!, creature.CreatureData.Name) : (((Character)enemy).entity!, "robber"));
        }
        Input.FeedButton(0, false);
        var names = attackers.GroupBy(static attacker => attacker.Kind).Select(static kind => kind.Count() == 1 ? kind.Key : $"{kind.Count()} {kind.Key}");
        return attackers.Count == 0 ? "-" : $"{string.Join(", ", names)}: {(Player.isNetDied ? "died" : $"-{lost}")}";
    }

    /// <summary>The nearest one that is within reach and after the player.</summary>
    static Agent? FindEnemy() => CreatureSystem.AllActiveCreatures.Cast<Agent>().Concat(CharacterSystem.AllActiveCharacters)
        .Where(static agent => agent is { isDead: false, madTime: > 0 } && agent.nearPlayer == Player && GetDistance(agent) < ReachDistance).MinBy(GetDistance);

    static float GetDistance(Agent agent) => Vector3.Distance(agent.Position, Player.Transform.Position);

    static void Fight(Agent? enemy)
    {
        if (enemy is null)
        {
            Input.FeedButton(0, false);
            return;
        }
        var offset = enemy.Center - Player.EyePosition;
        Local.ForceRotate(float.RadiansToDegrees(MathF.Atan2(offset.X, offset.Z)), float.RadiansToDegrees(MathF.Asin(offset.Y / offset.Length())));
        // A hit on the ground would lock the hold to mining.
        Input.FeedButton(0, Local.Actions.interaction != PlayerActions.Interaction.Mining && Local.Actions.GetHitInfo(new Ray(Player.EyePosition, Vector3.Normalize(offset))).isHitEntity);
    }
}
