/*
 * Checks eating, drinking, filling containers and potions through the use button, held for real
 * lengths of time. Most of the evidence is what the hand holds afterwards, together with the stats
 * in State. Timing is the delicate part: the waits are chosen to fall just before or just after
 * the moment when an item is used up.
 */
namespace Tamberlyn.Game.Tests.Core.Player.HeldItems;

public sealed class ConsumptionTests : SurvivalTest
{
    [Fact]
    public void Eating_takes_a_held_second_pauses_between_items_and_is_cancelled_by_a_release_or_another_item()
    {
        EnterSurvival();
        State.hunger = 10;
        // One second is too short, and changing slots cancels a bite although the button stays
        // down, so there are still 5. In the last press the first bread is gone by 1.3 s, the
        // second not yet at 3.2 s but by 3.6 s, which leaves a pause between them.
        Drive("""
            give bread 5
            hold right 1
            wait 1.1
            press right
            wait 1
            expect activity = consuming
            key 2
            key 1
            wait 0.5
            expect held = "bread 5"
            release right
            wait 1.1
            press right
            wait 1.3
            expect held = "bread 4"
            expect hunger > 20
            wait 1.9
            expect held = "bread 4"
            wait 0.4
            expect held = "bread 3"
            release right
            """);
    }

    [Fact]
    public void A_flask_is_filled_at_water_also_by_drinking_there_and_emptied_in_sips_elsewhere()
    {
        EnterSurvival();
        var drinks = 0;
        QuestSystem.DrinkEvent += _ => drinks++;
        Drive("teleport ~ ~ ~\nfill ~ ~-1 ~1 ~ ~-1 ~3 water 248\naim ~ ~-2 ~3 top\ngive leatherFlask\nhold right 1.4\nwait 1.1");
        // By now the flask has been filled. Its durability is the number of sips left, and setting
        // it to 1 gives the next use at the water something to refill.
        var flask = Assert.IsType<ItemFoodData>(Local.HandData);
        ((SlotItem)Local.HandSlot!).durability = 1;
        // Tops up the flask at the water, then turns the view away so that the later sips come
        // from the flask.
        Drive("hold right 1.3\nwait 1.1\nlook 0 -400");
        for (var sip = flask.maxDurability; sip > 0; sip--)
        {
            // Neither filling nor drinking at the water nor a sip that leaves something in the
            // flask counts as a drink; the sip that empties it does.
            Assert.Equal(0, drinks);
            State.thirst = 10;
            Drive("hold right 1.3\nexpect thirst > 30\nwait 1.1");
        }
        Assert.Equal(1, drinks);
        Drive("expect held = \"leatherFlask 1\"");
    }

    [Fact]
    public void Containers_are_filled_at_the_surface_of_deep_water_behind_reeds()
    {
        EnterSurvival();
        Drive("""
            teleport ~ ~ ~
            fill ~-1 ~-20 ~2 ~1 ~-1 ~9 water 248
            set-block ~ ~ ~1 reeds
            aim ~ ~-1 ~3 top
            give leatherFlask
            hold right 1.4
            give bucketEmpty
            click right
            expect held = "bucketWater 1"
            """);
        // The bucket was given after the flask, so the filled flask may lie in the quick bar or
        // the inventory.
        Assert.Contains(Local.QuickBar.Stacks.Concat(Local.Inventory.Stacks), static slot => slot.baseData is ItemFoodData { thirst: > 0 });
    }

    [Fact]
    public void A_potion_shows_its_indicator_until_the_latest_dose_ends()
    {
        EnterSurvival();
        // This dose ends after 2 s, during the script below, while the potion drunk there keeps
        // the indicator alive.
        Local.AddEffect(ItemPotionData.PotionType.Defence, remainingTime: 2, maxDuration: 30, effect: 3);
        Drive("expect object PotionDefence\ngive smallDefencePotion\nhold right 1.3\nwait 2\nexpect object PotionDefence");
        Assert.Equal(8, State.armor);

        Local.AddEffect(ItemPotionData.PotionType.Defence, remainingTime: 1.2f, maxDuration: 3, effect: 3);
        RunFrames();
        Assert.Equal(0.457f, Local.playerInterface.potionUI!.Transform.Find("PotionDefence/Fill")!.SceneObject.Get<Image>()!.FillAmount, 0.01f);
        Drive("wait 1.3\nexpect no object PotionDefence");
        // With the last dose over, none of the added armor may remain.
        Assert.Equal(0, State.armor);

        State.health = 18;
        // A health potion works at once, so it has no time left to show.
        Drive("give smallHealthPotion\nhold right 1.3\nexpect health = 20\nexpect no object PotionHealth");
    }

    [Theory]
    [InlineData(true, PlayerEntity.DeathCause.Poison)]
    [InlineData(false, PlayerEntity.DeathCause.Murder)]
    public void Only_eating_harmful_food_counts_as_poisoning(bool eatsIt, PlayerEntity.DeathCause cause)
    {
        EnterSurvival();
        // Takes the first item that both feeds and harms, so the test depends on no particular
        // name.
        Drive($"give {ItemDataBase.dataBase.First(static item => item is ItemFoodData { damage: > 0, hunger: > 0 })!.Name}");
        (State.health, State.hunger) = (1, 10);
        if (eatsIt)
            Drive("hold right 1.3");
        else
            Player.TakeDamagePlayerLPC("Wolf", 5, 0, 0);
        // The expected text comes from the game's own formatter, without its marks because the
        // chat is compared as plain text. Both rows pass the wolf, so the cause decides the
        // message.
        Drive($"wait-for dead = true\nwait-for chat = \"{ForeignText.RemoveMarks(PlayerEntity.FormDeathMessage(Player.Nickname, "Wolf", cause))}\"");
    }
}
