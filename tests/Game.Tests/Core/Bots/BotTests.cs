/*
 * Plays sessions with bots and checks how they appear, roam, fight, die and come back. Text
 * scripts passed to Drive act on the world, while the tests read the bot objects themselves in
 * between and let frames pass until a condition holds. The online flag is set by hand after the
 * world has been entered, because no bot is added without it. Most set-up goes through
 * EnterWithBot, which leaves a single known bot at a chosen distance from the player.
 */
namespace Tamberlyn.Game.Tests.Core.Bots;

/// <summary>Single-player sessions that are only marked as online, so that they run on the virtual clock.</summary>
public sealed class BotTests : SurvivalTest
{
    [Fact]
    public void Bots_come_only_online_and_roam_generated_terrain_without_getting_into_walls()
    {
        // The world allows bots, yet adding one must have no effect while the session is offline.
        EnterWorld("seed=7 size=small biome=MixedForest animals=false bots=true");
        Drive("console \"add_bot\"\nwait 0.2\nexpect bots = 0");
        WorldEntity.Instance!.online = true;
        BotsSystem.Prespawn();
        Assert.InRange(BotsSystem.activeControllers.Count, 1, 2);
        // The count is put into the script before it runs, so both commands add to it: with one
        // bot from Prespawn the script expects 3.
        Drive($"bot ~3 ~2 ~\nconsole \"add_bot\"\nexpect bots = {BotsSystem.activeControllers.Count + 2}");
        var bots = BotsSystem.activeControllers.ToArray();
        var (last, travelled) = (Array.ConvertAll(bots, static bot => bot.Transform.Position), new float[bots.Length]);
        for (var second = 0; second < 40; second++)
        {
            // 25 frames of 0.04 s make one second, so the bots roam for 40 s and are measured once
            // a second.
            RunFrames(25, 0.04);
            // The right side of the tuple is evaluated before anything is stored, so the distance
            // is still taken from the previous position.
            foreach (var (i, bot) in bots.Index())
            {
                (travelled[i], last[i]) = (travelled[i] + bot.memory.GetHorizontalDistance(last[i]), bot.Transform.Position);
                // The extra frames run only if the first look finds the bot inside blocks, and the
                // failure needs both looks to agree.
                Assert.False(bot.memory.IsInsideBlocks() && IsStillInsideBlocks(bot), $"a bot is in a wall at {last[i]}");
            }
        }
        // One of them may have met a robber or stood in a pit.
        Assert.True(travelled.Count(static distance => distance > 30) >= bots.Length - 1, $"they walked {string.Join(", ", travelled)} blocks");

        // A chunk may have been generated around it in this very frame.
        static bool IsStillInsideBlocks(BotController bot)
        {
            RunFrames(3);
            return bot.memory.IsInsideBlocks();
        }
    }

    [Fact]
    public void A_bot_greets_strikes_back_dies_and_respawns()
    {
        var bot = EnterWithBot("~ ~ ~2");
        var name = bot.memory.name;
        Assert.Contains($"{name} {LocalizationManager.GetLocalizeData().joinWorld}", Read("chat-log"));
        Assert.False(bot.Object!.HasInputAuthority);
        Assert.Equal(name, Assert.Single(PlayerSummary.GetPresent()).Nickname);
        RunUntil(() => bot.animationData.gesture > 0);

        Drive("give swordIron\naim ~ ~1 ~2\nclick left\nwait-for bot-health 0 < 20");
        var health = State.health;
        RunUntil(() => State.health < health);

        // Health is read after the fight, so the script can show that a negative hit changes
        // nothing. A hit of 100 must stop at 0, and the bot stays dead for 4 s and is back with 20
        // after another 1.2 s.
        var wounded = bot.stateData.health;
        Drive($"hit-bot 0 -5\nexpect bot-health 0 = {wounded}\nhit-bot 0 100\nexpect bot-health 0 = 0\nwait 4\nexpect bot-health 0 = 0");
        Assert.Contains(ForeignText.RemoveMarks(PlayerEntity.FormDeathMessage(name, Player.Nickname, PlayerEntity.DeathCause.Murder)), Read("chat-log"));
        // A dead bot must not be offered as the closest one.
        Assert.Null(BotsSystem.GetClosestBot(Player.Transform.Position).Bot);
        Drive("wait 1.2\nexpect bot-health 0 = 20");
        Assert.False(bot.memory.isAgressive || bot.animationData.isDead);
    }

    [Fact]
    public void A_bot_and_a_dangerous_creature_or_villager_hurt_each_other()
    {
        var bot = EnterWithBot("~12 ~ ~");
        // The cow stands between the bot and the wolf, so its full health afterwards shows that
        // the bot picks its targets by danger and not by distance.
        Drive("spawn cow ~13 ~ ~\nspawn wolf ~16 ~ ~");
        var (cow, wolf) = (Find("cow"), Find("wolf"));
        RunUntil(() => wolf.creatureStats.health < wolf.MaxHealth && bot.stateData.health < bot.descriptor.baseHealth);
        Assert.Equal(cow.MaxHealth, cow.creatureStats.health);

        // A tamed one whose owner is away.
        wolf.creatureStats.isTamed = true;
        Assert.False(wolf.IsDangerous());
        wolf.Despawn();
        // Placed relative to the bot's present cell, since the fight may have moved it.
        var robber = CharacterSystem.SpawnCharacterAt(bot.memory.Cell + new Vector3Int(3, 0, 0), CharacterDataBase.Find("robberIdle")!.id)!;
        RunUntil(() => robber.stats.health < robber.data.health);

        static Creature Find(string kind) => CreatureSystem.AllActiveCreatures.Single(creature => creature.CreatureData.Name == kind);
    }

    [Fact]
    public void A_distant_bot_does_not_keep_a_creature_from_attacking_the_player()
    {
        EnterWithBot("~100 ~ ~");
        var health = State.health;
        // The light hit provokes the wolf, which then has 5 s to hurt the player.
        Drive("spawn wolf ~ ~ ~3\nwait-for creatures = 1\nhit wolf 1\nwait 5");
        Assert.True(State.health < health);
    }

    /// <summary>
    /// Replaces the bot's descriptor with the first neutral one, so that its behaviour doesn't
    /// depend on which descriptor it came with.
    /// </summary>
    BotController EnterWithBot(string cell)
    {
        EnterSurvival();
        WorldEntity.Instance!.online = true;
        Drive($"bot {cell}");
        var bot = BotsSystem.activeControllers[0];
        bot.descriptor = BotsDatabase.Instance.botDescriptors.First(static kind => kind.behaviour == BotBehaviour.Neutral);
        return bot;
    }
}
