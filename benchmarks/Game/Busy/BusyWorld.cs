/*
 * Builds a hosted world under heavy load and keeps that load steady while frames are played. The
 * constructor starts the world, chooses the centre and the spring cells, adds the guests and then
 * runs frames itself until each guest is playing. From then on the caller runs the frames and
 * calls Update before each. Twice a second Update checks the guests, replaces lost creatures,
 * restores the weather, switches the springs when due and steers the local player. Dispose ends
 * the guests before it stops the engine they are connected to.
 */
using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>A village in the rain with its villagers, 150 creatures, ten players and flowing water, played in this process by the host.</summary>
sealed class BusyWorld : IDisposable
{
    const int CreatureCount = 150, GuestCount = 9, SpringCount = 4;
    const int CreatureRadius = 60, SpringRadius = 14, SpringHeight = 5, WalkRadius = 22;
    const float SpringSeconds = 12;
    const string Weather = "rain";

    readonly string name = $"Busy-{Environment.ProcessId}";
    readonly Random random = new(1);
    readonly CreatureData[] kinds = [.. CreatureDataBase.All.Where(static data => data.creatureType != CreatureData.CreatureType.Fish)];
    readonly List<BusyGuest> guests = [];
    readonly Vector3Int center;
    readonly Vector3Int[] springs;
    /// <summary>
    /// Both start at zero, so the first Update does its work at once and opens the springs.
    /// </summary>
    double nextSecond, nextSpringChange;
    bool areSpringsOpen;
    int waypoint;
    Vector3 lastPosition;

    /// <summary>Returns when all players are in the world.</summary>
    public BusyWorld(bool hasDriver)
    {
        // All guests come from this machine.
        NetworkSettings.Instance.maxPlayersPerAddress = GuestCount;
        PlayReport.Start($"name={name} seed=7 size=Small biome=Steppe hour=11 animals=false mode=Building", hasDriver, isOnline: true);
        var village = VillageSystemStandard.Instance!.villageSystem.villages.First();
        var middle = village.occupiedTerritory.posCenter;
        // The planned place of the character nearest to the middle, so the village needs at least
        // one character.
        center = village.characters.MinBy(planned => Vector3.DistanceSquared(planned.pos, middle))!.pos;
        // Needs center, which GetPoint reads. Four springs lie a quarter turn apart, 14 blocks out
        // and 5 above the surface.
        springs = [.. Enumerable.Range(0, SpringCount).Select(i => GetSurface(GetPoint(i / (float)SpringCount, SpringRadius)) + Vector3Int.Up * SpringHeight)];
        LocalPlayer.Instance!.TeleportPlayerLPC(center + Vector3Int.Up);
        for (var i = 0; i < GuestCount; i++)
            guests.Add(new BusyGuest(name, center, i));
        // Both keys stay down for the whole run, so Walk only has to turn the player.
        Input.FeedKey(Key.W, true);
        Input.FeedKey(Key.Space, true);
        while (guests.Exists(static guest => !guest.IsPlaying))
        {
            Update();
            App.RunFrame();
        }
    }

    /// <summary>Keeps the world busy. Called before each frame; does nothing in most of them.</summary>
    public void Update()
    {
        if (Time.Now < nextSecond)
            return;
        // Counted from now and not from the missed time, so a slow frame is not followed by
        // several catch-up passes.
        nextSecond = Time.Now + 0.5;
        foreach (var guest in guests)
            guest.Check();
        // The shortfall is read once: with 143 creatures left, seven are spawned, 6 to 59 blocks
        // from the centre.
        for (var missing = CreatureCount - CreatureSystem.CreaturesCount; missing > 0; missing--)
            CreatureSystem.SpawnCreatureAt(GetSurface(GetPoint(random.NextSingle(), random.Next(6, CreatureRadius))), kinds[random.Next(kinds.Length)].id);
        if (WeatherSystem.Instance!.data?.Name.Contains(Weather, StringComparison.OrdinalIgnoreCase) != true)
            ConsoleManager.TrySetWeather(isMountain: false, Weather);
        if (Time.Now >= nextSpringChange)
            ToggleSprings();
        Walk();
    }

    public string Describe() => $"{PlayerEntity.All.Count} players, {CreatureSystem.CreaturesCount} creatures, {CharacterSystem.CharactersCount} villagers, weather {WeatherSystem.Instance!.data?.Name}";

    public TimeSpan GetGuestProcessorTime() => guests.Aggregate(TimeSpan.Zero, static (sum, guest) => sum + guest.GetProcessorTime());

    public void Dispose()
    {
        guests.ForEach(static guest => guest.Dispose());
        App.Stop();
    }

    /// <summary>The water falls from above the roofs and spreads, then runs off again.</summary>
    void ToggleSprings()
    {
        nextSpringChange = Time.Now + SpringSeconds;
        areSpringsOpen = !areSpringsOpen;
        foreach (var cell in springs)
            NetworkManager.SendUpdateBlockOthers(cell, areSpringsOpen ? CellState.WithLevel(CellState.LiquidSource, 7) : (byte)0,
                areSpringsOpen ? (ushort)BlockDataBase.WaterID : (ushort)BlockDataBase.AirID, dropReplaced: false);
    }

    /// <summary>Walks a circle through the village, and around what is in the way.</summary>
    void Walk()
    {
        var player = LocalPlayer.Instance!;
        var position = player.Entity.Transform.Position;
        var target = GetPoint(waypoint / 8f, WalkRadius);
        var isStuck = Vector3.Distance(position, lastPosition) < 0.5f;
        // Height is left out, because the player jumps all the time. Waypoints are an eighth of a
        // turn apart and may count past 8, as the angle simply wraps.
        if (isStuck || Vector2.Distance(new(position.X, position.Z), new(target.X, target.Z)) < 4)
            target = GetPoint(++waypoint / 8f, WalkRadius);
        // Each stuck pass moves on one waypoint, so a player who stays stuck is teleported after
        // at most four passes, about two seconds.
        if (isStuck && waypoint % 4 == 0)
            player.TeleportPlayerLPC(GetSurface(target) + Vector3Int.Up);
        lastPosition = position;
        player.ForceRotate(MathF.Atan2(target.X - position.X, target.Z - position.Z) * Angles.ToDegrees, 0);
    }

    Vector3Int GetPoint(float turn, float radius)
    {
        // A turn of 0 points along +Z and 0.25 along +X, the same convention as the Atan2 in Walk.
        var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
        return Vector3Int.Round(Agent.ClampToWorld(center + new Vector3(sin, 0, cos) * radius));
    }

    static Vector3Int GetSurface(Vector3Int cell) => CharacterSpawner.GetPassablePositionAbove(cell with { Y = PerlinNoise.GetHeightMap(cell.X, cell.Z) + 1 });
}
