/*
 * Checks combat between a host and a guest, with the test's own player as the guest in two tests
 * and as the host in one. The other side is steered through the handle that Host or JoinProcess
 * returns, and its state is read back as text. Effects need time to reach the other side, so the
 * tests wait with RunUntil for a creature or a health value to arrive before they assert.
 */
namespace Tamberlyn.Game.Tests.Core.Creatures;

public class GuestFightTests : GuestTest
{
    [Fact]
    public void A_bear_beats_a_guests_fists_and_loses_to_a_good_sword_as_it_does_with_the_host()
    {
        // The sword comes first because the fight with fists ends at 0 health, and the local Fight
        // has no respawn.
        var host = Host(FlatWorld + " mode=Survival");
        Join();
        Drive("wait-for loaded = true\nwait-for grounded = true\nend-arrival");
        var home = PlayerCell;
        // The host is put 30 cells away on the side towards x = 128: a home at 100 gives 130, one
        // at 200 gives 170.
        host.AnchorAt($"{home.X + (home.X < 128 ? 30 : -30)} {home.Y} {home.Z}");
        Assert.InRange(Fight("swordTitanium"), 10, 20);
        Assert.Equal(0, Fight(""));

        int Fight(string weapon)
        {
            if (weapon != "")
                Drive("give " + weapon);
            else
                Local.QuickBar.ClearAll();
            Local.HealPlayerLPC();
            host.Drive($"spawn brownBear {home.X} {home.Y} {home.Z + 4}");
            // The bear is spawned by the host and has to show up here first. A count of exactly 1
            // also means that the bear of the previous fight must be gone.
            RunUntil(static () => CreatureSystem.CreaturesCount == 1);
            return new Duel(CreatureSystem.AllActiveCreatures[0], presses: true, isRealTime: true).Run();
        }
    }

    [Fact]
    public void Whoever_has_just_been_killed_is_left_alone_also_beside_a_friend_who_is_attacked()
    {
        HostHere(FlatWorld + " mode=Survival");
        var friend = JoinProcess();
        friend.Drive("wait-for loaded = true\nend-arrival");
        (LightDayNight.Instance!.daysPassed, LightDayNight.Instance.realtimeCurrent) = (1, 0.9f);
        LightDayNight.Instance.SetTimeSpeed(0);
        var home = PlayerCell;
        friend.AnchorAt($"{home.X} {home.Y} {home.Z + 9}");
        Drive("wait-for loaded = true\nwait 1.1");
        Player.TakeDamagePlayerLPC("", ConsoleManager.LethalDamage, 0, 0);
        Drive($"wait-for dead = true\nrespawn\nwait-for dead = false\nend-arrival\nteleport {home.X} {home.Y} {home.Z}");

        // Both enemies start about 3.2 cells from the player who was killed and about 6.1 from the
        // friend, so choosing the nearest target would pick the wrong one.
        Agent[] enemies = [TestCreatures.Spawn("wolf", home + new Vector3Int(1, 0, 3)), CharacterSystem.SpawnCharacterAt(home + new Vector3Int(-1, 0, 3), CharacterDataBase.Find("robberIdle")!.id)!];
        foreach (var enemy in enemies)
        {
            // An enemy that is not angry yet could pass the next check without having chosen
            // anybody.
            RunUntil(() => enemy.madTime > 1);
            Assert.NotEqual(Player, enemy.nearPlayer);
        }
        RunUntil(() => float.Parse(friend.Read("health")) < 20);
        Assert.Equal(20, Player.stateData.health);
    }

    [Fact]
    public void A_guests_hits_count_from_inside_a_body_but_not_from_afar_and_its_arrows_earn_it_experience()
    {
        var host = Host(FlatWorld + " mode=Battle");
        Join();
        host.Drive("wait-for loaded = true");
        Drive("wait-for loaded = true\nwait-for grounded = true\nwait 1");
        var home = PlayerCell;
        host.AnchorAt($"{home.X} {home.Y} {home.Z}");
        var victim = PlayerEntity.GetPlayerByRef(Runner.MasterPlayer)!;
        // The guest must stand within 0.2 of the host, so that the click starts inside the body.
        RunUntil(() => Vector3.Distance(victim.Transform.Position, Player.Transform.Position) < 0.2f);
        Drive("aim ~ ~ ~1\nclick left");
        RunUntil(() => int.Parse(host.Read("health")) < 20);

        var far = home + Vector3Int.Forward * 13;
        host.Drive($"teleport {home.X} {home.Y} {home.Z + 30}\nspawn cow {far.X} {far.Y} {far.Z}");
        RunUntil(static () => CreatureSystem.CreaturesCount == 1);
        var cow = CreatureSystem.AllActiveCreatures[0];
        cow.creatureEntity!.TakeDamageForceLPC(5, 0, 0);
        Drive($"teleport {far.X} {far.Y} {far.Z - 6}");
        cow.creatureEntity.TakeDamageForceLPC(2, 0, 0);
        // The hit of 5 from 13 cells away must be dropped and the hit of 2 from 6 cells away must
        // count: 12 - 2 = 10, whereas both together would leave 5.
        RunUntil(() => host.Read("creature-health cow") != "12");
        host.Drive("expect creature-health cow = 10");

        var (experience, shot) = (Player.stateData.exp, 0f);
        Local.Inventory.TryAdd(SlotProvider.Create(DriveArguments.FindItemOrBlock("arrowTitanium"), 50));
        Drive("give bowTitanium");
        // Shoots at most once a second while the cow lives, then waits until the experience has
        // grown by exactly the cow's worth.
        RunUntil(() =>
        {
            if (!cow.isDead && Time.Now > shot)
            {
                Drive($"aim {cow.Cell.X} {cow.Cell.Y} {cow.Cell.Z}\npress left\nwait-for activity = charging\nrelease left");
                shot = Time.Now + 1;
            }
            return cow.isDead && Player.stateData.exp == experience + cow.CreatureData.exp;
        });
    }
}
