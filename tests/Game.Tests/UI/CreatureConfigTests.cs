/*
 * Edits a villager and a cow through the configuration panel in a real world, and checks the
 * creature itself after the edits. OpenPanel opens the panel with Ctrl and a right click, Type
 * replaces the content of a field, and the static View gives access to the controls that have no
 * simple click. The villager test also leaves its world and enters it again by the same name, to
 * see which edits were saved.
 */
namespace Tamberlyn.Game.Tests.UI;

public sealed class CreatureConfigTests : RealGameTest
{
    static CreatureConfigView View => Local.playerInterface.creatureConfigView!;

    [Fact]
    public void A_villager_is_staged_at_once_and_keeps_its_edits_in_the_save()
    {
        EnterWorld(FlatWorld + " name=Stage");
        Drive("wait-for loaded = true\ngive book\nvillager foodsTrader ~ ~ ~2\nwait-for villagers = 1");
        var villager = CharacterSystem.AllActiveCharacters[0];
        OpenPanel("aim ~ ~1 ~2");
        Drive("expect no object Trade\nclick object NormalBehaviour\nexpect villager-state foodsTrader != Trader");
        var position = villager.Position;
        (villager.idleTime, villager.greetingCooldownTime) = (0, float.MaxValue);
        Drive("wait-for villager-state foodsTrader = Wander\nwait 2");
        Assert.InRange(Vector3.Distance(position, villager.Position), 0, 0.1f);
        Drive("click object Still\nclick object TakeItem");
        Assert.Equal("Standing still", View.currentBehaviourText.Value);
        // Too high a number becomes the last skin, too low a number becomes -1. The order matters:
        // "x" is no number and has to leave the 3 of the case before it.
        foreach (var (typed, shown) in new[] { ("999", GameDataBase.Instance.SkinsCount[4] - 1), ("-5", -1), ("3", 3), ("x", 3) })
        {
            Type("ShirtIndex", typed);
            Assert.Equal(($"{shown}", shown), (View.skinInputs[4].Text, villager.entity!.characterSMR.GetSkinIndexes()[4]));
        }
        Type("VillagerName", "Greta");
        Type("MinX", "7");
        // Emptied without raising a change. The maximum is still expected to be zero on each axis
        // at the end.
        View.maxInputs[1].SetSilently("");
        Type("Facing", "90");
        Drive("click object KillForever\nclick object PoseMode");
        // The clip is called helicopterDrive.
        Assert.Contains("Flying a helicopter", View.animationsDropdown.Options);
        View.animationsDropdown.Value = View.animationsDropdown.Options.ToList().IndexOf("Nodding");
        Drive("wait 0.3\nclick object PausePose");
        // The 7 that was typed for the minimum is not applied yet. It is after the right click
        // below.
        Assert.Equal(-1, villager.stats.minAreaSize.X);
        Drive("click right");
        Assert.Equal((new Vector3Int(7, -1, -1), default, 90, true), (villager.stats.minAreaSize, villager.stats.maxAreaSize, villager.RotationY, WorldData.Instance!.isDieForeverCharacter));

        LeaveWorld();
        // The setting belongs to the world that was left and must not leak into the next one.
        Assert.False(WorldData.Instance.isDieForeverCharacter);
        EnterWorld(FlatWorld + " name=Stage");
        Drive("wait-for villager-state foodsTrader = Trader");
        var entity = CharacterSystem.AllActiveCharacters[0].entity!;
        var model = entity.characterSMR;
        // The pose is saved together with its pause, so the clip "nod" is back at speed 0.
        Assert.Equal(("Greta", 3, "book", "nod", 0), (model.GetNickLabel(), model.GetSkinIndexes()[4], model.ItemInHand?.Name, entity.animator.GetState().Name, entity.animator.Speed));
    }

    [Fact]
    public void A_creature_is_stopped_posed_and_moved_and_its_death_closes_the_panel()
    {
        EnterWorld();
        Drive("wait-for loaded = true\nspawn cow ~ ~ ~2\nwait-for creatures = 1");
        var cow = CreatureSystem.AllActiveCreatures[0];
        // Keeps the cow in place until the panel is opened on it.
        cow.ChangeState(CreatureSystem.stillState);
        // In the air, the Ctrl key moves down instead of crouching.
        Drive("key F\nkey Space 0.2");
        OpenPanel("aim-at cow");
        Drive("expect no object VillagerName\nclick object NormalBehaviour\nexpect creature-state cow != Still\nclick object Still\nexpect creature-state cow = Still\nclick object PoseMode");
        View.animationsDropdown.Value = 1;
        Assert.True(cow.creatureEntity!.IsPoseAnimator);
        Drive("click object NormalMode\nclick object LookAtMe");
        Assert.False(cow.creatureEntity.IsPoseAnimator);
        // A dot product of unit vectors above 0.9 means that the cow faces the player to within
        // about 26 degrees.
        Assert.True(Vector3.Dot(cow.creatureEntity.Transform.Forward, Vector3.Normalize(Player.Transform.Position - cow.Position)) > 0.9f);
        Drive("click object TeleportToMe\nexpect creature-distance cow < 3");
        // Distance alone would allow a place behind the player. The projection on the view
        // direction demands more than one unit in front.
        Assert.True(Vector3.Dot(cow.Position - Player.Transform.Position, Player.Transform.Forward) > 1);
        cow.Despawn();
        Drive("wait-for no object Still");
    }

    /// <summary>
    /// Ctrl is fed outside the script because it has to stay down during several steps. It is
    /// released once the panel is there, so that it doesn't affect later typing.
    /// </summary>
    static void OpenPanel(string aim)
    {
        Input.FeedKey(Key.LeftControl, true);
        Drive($"wait 0.3\n{aim}\nclick right\nwait-for object Still");
        Input.FeedKey(Key.LeftControl, false);
    }

    /// <summary>
    /// Selecting everything first makes the text replace the old value, and Enter submits it.
    /// </summary>
    static void Type(string input, string text) => Drive($"click object {input}\nkey Control+A\ntype \"{text}\"\nkey Enter");
}
