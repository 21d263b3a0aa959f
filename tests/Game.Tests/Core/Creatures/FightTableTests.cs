using static Tamberlyn.Game.Tests.TestCreatures;

namespace Tamberlyn.Game.Tests.Core.Creatures;

/// <summary>Who wins against whom. The balance of weapons, armor and enemies shows here.</summary>
public class FightTableTests : SurvivalTest
{
    /// <summary>
    /// The health that the player keeps out of 20, standing still and walking into the enemy: with bare hands, with a bone sword, and with a titanium sword.
    /// </summary>
    const string Table = """
        wolf             16 14   18 18   20 18
        polarWolf        14 11   17 14   20 17
        brownBear         0  0   15 10   20 15
        polarBear         0  0   15  5   20 15
        leopard          11  5   17 14   20 17
        panther           8  5   17 14   20 17
        lion              4  0   12 12   20 16
        tiger             0  0   12 12   20 16
        spider           18 16   20 18   20 18
        scorpion         17 17   20 17   20 17
        snake            17 17   20 17   20 17
        veloceratops      2  0   17 11   20 17
        tyrannosaurusRex  0  0    0  0   12  4
        BlackDragon       0  0    0  0   10 10
        robberIdle       14 14   16 18   20 18
        """;

    static readonly string[] weapons = ["", "swordBone", "swordTitanium"];

    [Fact]
    public void Fists_lose_to_beasts_a_simple_sword_makes_it_a_fair_fight_and_a_good_one_an_easy_one()
    {
        EnterSurvival();
        // Robbers attack from the second night on.
        (LightDayNight.Instance!.realtimeCurrent, LightDayNight.Instance.daysPassed) = (0.9f, 1);
        LightDayNight.Instance.SetTimeSpeed(0);
        var home = PlayerCell;
        List<string> wrong = [];
        foreach (var line in Table.Split('\n'))
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            for (var i = 0; i < words.Length - 1; i++)
            {
                var (health, damage) = Fight(words[0], weapons[i / 2], i % 2 == 1, home);
                var expected = int.Parse(words[i + 1]);
                // Enemies wander before they attack, which may cost or save a bite or two.
                if (Math.Abs(health - expected) > damage + (expected == 0 ? 0 : 4))
                    wrong.Add($"{words[0]} {weapons[i / 2]} {(i % 2 == 1 ? "pressing" : "standing")}: {health} instead of {words[i + 1]}");
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    [Theory]
    [InlineData("brownBear", "swordIron", "Iron", 14)]
    [InlineData("BlackDragon", "swordTitanium", "Titanium", 1)]
    public void Good_armor_makes_a_bear_easy_and_a_dragon_possible(string kind, string weapon, string armor, int minHealth)
    {
        EnterSurvival();
        foreach (var part in (string[])["helmet", "shoulders", "cuirass", "gloves", "leggings", "boots"])
        {
            var slot = CreateSlot(part + armor);
            Local.Equipment.Update(slot, Equipment.GetIndexForAutoPlace(slot.baseData));
        }
        Assert.InRange(Fight(kind, weapon, presses: false, PlayerCell).Health, minHealth, 20);
    }

    /// <returns>The player's health, and the damage of one bite.</returns>
    static (int Health, int Damage) Fight(string kind, string weapon, bool presses, Vector3Int home)
    {
        if (Player.isNetDied)
            Drive("respawn\nwait-for dead = false");
        Drive($"teleport {home.X} {home.Y} {home.Z}");
        Local.QuickBar.ClearAll();
        if (weapon != "")
            Drive("give " + weapon);
        Player.RestoreStats();
        Local.HealPlayerLPC();
        var cell = home + Vector3Int.Forward * 4;
        if (CharacterDataBase.Find(kind) is { } villager)
        {
            var robber = CharacterSystem.SpawnCharacterAt(cell, villager.id, isTemporary: true)!;
            Player.Provoke(robber);
            var health = new Duel(robber, presses).Run();
            robber.entity?.TakeDamageCharacterLPC(1000);
            return (health, villager.damage);
        }
        var creature = Spawn(kind, cell);
        // Or the truce after the last death would keep it away.
        Player.Provoke(creature);
        var left = new Duel(creature, presses).Run();
        creature.Despawn();
        return (left, creature.CreatureData.damage);
    }
}
