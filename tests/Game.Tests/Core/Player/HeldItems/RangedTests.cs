/*
 * Checks bows, spears and an automatic weapon together with the projectiles they send out.
 * EnterRange sets up a stone wall ten blocks ahead, and tests then either play the whole weapon by
 * script or call Fire to launch an arrow with a chosen place, direction and speed. Outcomes are
 * read from the projectiles in the scene, from dropped items and from the ammunition left in
 * inventory and quick bar.
 */
namespace Tamberlyn.Game.Tests.Core.Player.HeldItems;

public sealed class RangedTests : SurvivalTest
{
    /// <summary>
    /// Searches the scene anew at each access, so a loop on its length sees projectiles vanish.
    /// </summary>
    static ProjectileEntity[] Projectiles => [.. SceneObject.FindAll<ProjectileEntity>()];

    static int ArrowId => DriveArguments.FindItemOrBlock("arrowWood").GetID();

    [Fact]
    public void A_bow_shoots_the_best_arrow_on_release_and_the_arrow_drops_in_front_of_a_wall()
    {
        EnterRange();
        // Without arrows the held button must not start charging.
        Drive("give bowIron\nenchant 2\npress right\nwait 0.3\nexpect activity = none\nrelease right\nexpect projectiles = 0");
        Local.Inventory.TryAdd(CreateSlot("arrowWood", 3));
        Local.Inventory.TryAdd(CreateSlot("arrowIron", 2));
        // Changing the slot and back while the button is held must still end in a single shot. It
        // uses one of the two iron arrows, and the next shot uses the other.
        Drive("press right\nwait-for activity = charging\nkey 2\nkey 1\nrelease right\nwait 1\nexpect drops = 1");
        Drive("press right\nwait-for activity = charging\nrelease right\nwait-for projectiles = 1");
        // Bow 3, arrow 4 and twice the enchantment.
        Assert.Equal(11, Projectiles[0].Damage);
        Drive("wait-for projectiles = 0\nwait 1");
        // The iron arrows went first although the wooden ones were added before them, so strength
        // and not order decides.
        Assert.Equal((0, 3), (Count("arrowIron"), Count("arrowWood")));
        // The wall begins at ten blocks, so the arrows must lie on the player's side of it.
        Assert.All(DropEntity.All, static drop => Assert.InRange(drop.Transform.Position.Z - PlayerCell.Z, 8, 9.5f));
        Assert.Equal(20, State.health);
    }

    [Fact]
    public void An_arrow_hurts_a_creature_and_is_used_up()
    {
        EnterRange();
        Local.Inventory.TryAdd(CreateSlot("arrowWood"));
        // The cow appears only when the bow is charged, which leaves it hardly any time to walk
        // out of the line of fire.
        Drive("give bowWood\naim ~ ~ ~4\npress right\nwait-for activity = charging\nspawn cow ~ ~ ~4\nwait-for creatures = 1\nwait 0.1");
        var health = int.Parse(Read("creature-health cow"));
        // No drop may remain: an arrow that hits a creature is gone, unlike one that hits the
        // wall.
        Drive($"release right\nwait 0.5\nexpect creature-health cow = {health - 3}\nexpect projectiles = 0\nexpect drops = 0");
    }

    [Fact]
    public void An_arrow_pushes_no_creature_far_away()
    {
        EnterRange();
        var pushes = new[] { 20, 30 }.Select(static distance =>
        {
            var cow = TestCreatures.SpawnStill("cow", PlayerCell + Vector3Int.Right * distance);
            var (start, health) = (cow.Position, cow.creatureStats.health);
            // The shot goes along X, past the wall, which stands along Z.
            Fire(Player.Transform.Position + new Vector3(2, 1, 0), Angles.FromEuler(0, 90, 0), speed: 100, force: 5);
            Drive("wait-for projectiles = 0\nwait 0.5");
            Assert.True(cow.creatureStats.health < health);
            var push = Vector3.Distance(start, cow.Position);
            // The near cow would otherwise stand in the path to the far one.
            cow.Despawn();
            return push;
        }).ToArray();
        // The push fades with the distance flown: clearly felt at 20 blocks, next to nothing at
        // 30, though both cows are hurt.
        Assert.True(pushes[0] > 0.5f && pushes[1] < 0.1f, string.Join(", ", pushes));
    }

    [Fact]
    public void A_thrown_spear_leaves_the_hand_and_keeps_its_wear()
    {
        EnterRange();
        Drive("give spearIron");
        ((SlotItem)Local.HandSlot!).durability = 17;
        // Walking up to the wall picks the spear up again. The 17 set before must come back, so
        // neither the flight nor the change to a drop resets the wear.
        Drive("hold right 0.4\nwait-for drops = 1\nexpect held = none\nteleport ~ ~ ~9\nwait-for drops = 0");
        Assert.Equal(17, Assert.IsType<SlotItem>(FindSlots("spearIron").Single()).durability);
    }

    [Fact]
    public void The_screen_offers_to_throw_a_spear_only_until_it_is_enchanted()
    {
        EnterRange();
        // Holding for 0.6 seconds is longer than the 0.4 that threw a spear in the test before, so
        // keeping it in the hand is due to the enchantment. The bow brings the button back.
        Drive("give spearIron\nwait-for object UseButton\nenchant 1\nwait-for no object UseButton\nhold right 0.6\nexpect held = spearIron 1\ngive bowIron\nwait-for object UseButton");
    }

    [Fact]
    public void Clicks_strike_with_a_ranged_weapon_and_holds_shoot_no_faster_than_its_rate()
    {
        EnterRange();
        Local.Inventory.TryAdd(CreateSlot("arrowWood", 20));
        var cow = TestCreatures.SpawnStill("cow", PlayerCell + Vector3Int.Forward * 2);
        Drive("give spearWood\naim ~ ~ ~2\nclick left\nexpect creature-health cow = 10\nexpect held = spearWood 1");
        cow.Despawn();

        Drive("give bowWood");
        // Short clicks of either button must not use up any of the 20 arrows.
        for (var i = 0; i < 10; i++)
            Drive("click right\nclick left");
        Assert.Equal(20, Count("arrowWood"));
        var start = Time.Now;
        for (var i = 0; i < 4; i++)
            Drive("press left\nwait-for activity = charging\nrelease left");
        Assert.Equal(16, Count("arrowWood"));
        // Four shots have three pauses between them, hence three times the delay.
        Assert.True(Time.Now - start > Local.Actions.RangedWeapon!.hitDelay * 3, $"4 shots in {Time.Now - start} s");
    }

    [Fact]
    public void An_automatic_weapon_fires_at_its_rate_until_the_release_and_leaves_no_drops()
    {
        EnterRange();
        Local.Inventory.TryAdd(CreateSlot("MediumBullet", 30));
        Drive("give Ak_47\npress right\nwait-for activity = charging");
        // Six shots fit into 6.5 delays, and 30 - 6 = 24 bullets remain. The half delay keeps the
        // release away from the moment of a shot.
        Drive($"wait {Local.Actions.RangedWeapon!.hitDelay * 6.5f}\nrelease right\nwait 1\nexpect projectiles = 0\nexpect drops = 0");
        Assert.Equal(24, Count("MediumBullet"));
    }

    [Fact]
    public void A_bow_is_lowered_when_the_pointer_is_freed()
    {
        EnterRange();
        Local.Inventory.TryAdd(CreateSlot("arrowWood"));
        // The button is still down when Alt frees the pointer. Its later release must not shoot,
        // so the arrow is kept.
        Drive("give bowWood\npress right\nwait-for activity = charging\npress LeftAlt\nwait 0.1\nexpect activity = none\nrelease right\nrelease LeftAlt\nwait 0.5\nexpect projectiles = 0");
        Assert.Equal(1, Count("arrowWood"));
    }

    [Fact]
    public void The_flight_is_the_same_at_any_frame_rate_and_always_ends()
    {
        EnterRange();
        var start = (Vector3)PlayerCell + new Vector3(0, 2, 1);
        var ends = new[] { 1 / 20.0, 1 / 144.0 }.Select(frameSeconds =>
        {
            Fire(start, Quaternion.Identity, speed: 15);
            // The transform is kept because its last position is read after the projectile has
            // left the scene.
            var projectile = Projectiles.Single().Transform;
            while (Projectiles.Length > 0)
                RunFrames(1, frameSeconds);
            return projectile.Position;
        }).ToArray();
        // Compared without tolerance: the flight must not depend on frame length at all, neither
        // in its path nor in where it meets the wall.
        Assert.Equal(ends[0], ends[1]);
        Assert.InRange(start.Y - ends[0].Y, 0.5f, 2);

        // Too fast for a test per frame to meet the wall.
        Fire(start, Quaternion.Identity, speed: 190);
        Drive("wait 0.1\nexpect projectiles = 0");
        // Flies from X = 2 towards X = 0, which it crosses after about 0.07 seconds. It must end
        // there although it hits no block.
        Fire(start with { X = 2 }, Angles.FromEuler(0, -90, 0), speed: 30);
        Drive("wait 0.2\nexpect projectiles = 0");
        Fire(start + Vector3.UnitX * 3, Angles.FromEuler(-90, 0, 0), speed: 100);
        // An arrow shot straight up meets nothing for a long time. 310 frames of 0.1 seconds give
        // it 31 seconds to end.
        RunFrames(310, 0.1);
        Assert.Empty(Projectiles);
    }

    [Fact]
    public void The_shooter_is_immune_for_a_second_and_only_ammunition_flies()
    {
        EnterRange();
        var head = Player.Transform.Position + Vector3.UnitY * 1.5f;
        // Two blocks at speed 10 take about 0.2 seconds, which is within the immune second.
        Fire(head + Vector3.UnitY * 2, Angles.FromEuler(90, 0, 0), speed: 10);
        Drive("wait-for projectiles = 0\nexpect health = 20");
        // Fourteen blocks take longer than a second, so this arrow does hurt its shooter: 20 - 5 =
        // 15.
        Fire(head + new Vector3(-0.3f, 14, 0), Angles.FromEuler(90, 0, 0), speed: 10);
        Drive("wait-for projectiles = 0\nexpect health = 15");

        // Neither id belongs to ammunition, so nothing may be left in the scene.
        foreach (var ammoId in new[] { 9999, 3 })
            ProjectileEntity.Spawn(head, Quaternion.Identity, speed: 10, damage: 1, ammoId, 1, -1, 0, false);
        RunFrames(2);
        Assert.Empty(Projectiles);
    }

    /// <summary>
    /// Waits until the projectile is in the scene, so callers can use it at once. No earlier
    /// projectile may still be flying, or the wait ends too soon.
    /// </summary>
    static void Fire(Vector3 position, Quaternion rotation, float speed, float force = 0)
    {
        ProjectileEntity.Spawn(position, rotation, speed, damage: 5, ArrowId, force, durability: -1, enchantment: 0, hideOnImpact: false);
        RunUntil(static () => Projectiles.Length > 0);
    }

    /// <summary>
    /// Looks through inventory and quick bar. Empty slots have no baseData and are passed over.
    /// </summary>
    static IEnumerable<Slot> FindSlots(string name) => Local.Inventory.SlotArray.Concat(Local.QuickBar.SlotArray).Where(slot => slot.baseData?.Name == name);

    static int Count(string name) => FindSlots(name).Sum(static slot => slot.count);

    /// <summary>The player faces a wall that is ten blocks away.</summary>
    void EnterRange()
    {
        EnterSurvival();
        Drive("teleport ~ ~ ~\nfill ~-2 ~ ~10 ~2 ~4 ~10 stone");
    }
}
