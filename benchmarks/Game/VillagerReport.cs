using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>Prints what 60 active villagers and 4 bots add to the master's processor time and allocations per frame, in the real game, headless.</summary>
static class VillagerReport
{
    const int Count = 60, NearCount = 20, BotCount = 4;

    public static void Run()
    {
        var empty = CreatureReport.EnterEmptyWorld();
        var (origin, random) = (DriveArguments.PlayerCell, new Random(1));
        var kinds = CharacterDataBase.All.ToArray();
        for (var i = 0; i < Count; i++)
        {
            var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            var cell = Vector3Int.Round(Agent.ClampToWorld(origin + new Vector3(sin, 0, cos) * (i < NearCount ? random.Next(4, 24) : random.Next(36, 60))));
            // Half are citizens, as in a village.
            var character = CharacterSystem.SpawnCharacterAt(CharacterSpawner.GetPassablePositionAbove(cell), (i % 2 == 0 ? kinds[^1] : kinds[i / 2 % kinds.Length]).id)!;
            // Without a window no figure is visible, and its bones would not move.
            if (i < NearCount)
                character.entity!.animator.CullingMode = AnimatorCullingMode.AlwaysAnimate;
        }
        CreatureReport.Play(20);
        var full = CreatureReport.Play(10);
        // Bots exist only online. The session stays local, so the cost of sending is not included.
        WorldEntity.Instance!.online = true;
        for (var i = 0; i < BotCount; i++)
            BotsSystem.SpawnBot(CharacterSpawner.GetPassablePositionAbove(origin + new Vector3Int(2 * i, 0, 0)))!.smr.Animator.CullingMode = AnimatorCullingMode.AlwaysAnimate;
        CreatureReport.Play(5);
        var withBots = CreatureReport.Play(10);
        Console.WriteLine($"Empty world: {empty.Milliseconds:0.00} ms and {empty.Bytes:0} bytes per frame");
        Console.WriteLine($"{CharacterSystem.CharactersCount} active villagers, {NearCount} animated, add {full.Milliseconds - empty.Milliseconds:0.00} ms and {full.Bytes - empty.Bytes:0} bytes per frame");
        Console.WriteLine($"With {BotCount} bots they add {withBots.Milliseconds - empty.Milliseconds:0.00} ms and {withBots.Bytes - empty.Bytes:0} bytes per frame");
        App.Stop();
    }
}
