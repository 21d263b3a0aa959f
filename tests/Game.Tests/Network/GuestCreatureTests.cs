/*
 * Checks how creatures behave in a session with guests: who sees them, whom they target, who may
 * change or own them, and when they arrive and leave. Where HostHere is used, this process is the
 * host, so the test reads and changes the host's creatures directly while the guest is a separate
 * process. Where Host is used, that is reversed, and the local creatures are a guest's copies.
 * Drive runs a script line by line and RunUntil polls local state. Both serve as synchronisation,
 * because a change made in one process reaches the others only later.
 */
using System.Reflection;
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Network;

public class GuestCreatureTests : GuestTest
{
    /// <summary>
    /// Single throws both when the kind is missing and when two of it are active, so a lookup also
    /// asserts that exactly one exists here. A test that spawns a second animal of a kind must keep
    /// its own reference.
    /// </summary>
    static Creature Find(string kind) => CreatureSystem.AllActiveCreatures.Single(creature => creature.CreatureData.Name == kind);

    /// <summary>
    /// The animator is fetched once before the polling starts, so the creature's entity and model
    /// must already exist in this process. The second lambda builds its text only when called and
    /// so names the state shown at that moment.
    /// </summary>
    static void WaitForAnimation(Creature creature, string state)
    {
        var animator = creature.creatureEntity!.Model.Figure.Animator!;
        RunUntil(() => animator.GetState().Name == state, () => $"the {creature.CreatureData.Name} shows {animator.GetState().Name}, not {state}");
    }

    /// <summary>
    /// Host and guest stand about 300 cells apart, so the beasts at 225 are near the guest alone.
    /// Seven are hatched and a horse makes eight. The final count of one means that the six enemies
    /// and the horse have gone with the guest.
    /// </summary>
    [Fact]
    public void The_beasts_that_a_guest_has_hatched_vanish_once_nobody_is_near_but_not_the_cows()
    {
        HostHere(FlatWorld + " mode=Building");
        var guest = JoinProcess();
        guest.Drive("wait-for loaded = true\nteleport 230 66 230");
        Drive("wait-for loaded = true\nteleport 20 66 20");
        // The second OfType also drops eggs whose creatureData is null.
        var kinds = ItemDataBase.dataBase.OfType<ItemEggData>().Select(static egg => egg.creatureData).OfType<CreatureData>();
        // More beasts than the caves send to one player.
        CreatureData[] hatched = [kinds.First(static kind => kind.Name == "cow"), .. Enumerable.Repeat(kinds.First(static kind => kind.behaviourType == CreatureData.BehaviourType.Enemy), 6)];
        var address = Runner.GetAddressId(PlayerEntity.All.Single(static player => player != Player).GetPlayer());
        // The cow gets the same tempEntity flag and guest address as the enemies, so only its kind
        // can explain why it stays.
        Array.ForEach(hatched, kind => NetworkManager.LPC_SpawnEntity(new(225, 66, 225), kind.id, isCharacter: false, tempEntity: true, address));
        Drive("wait 5");
        // Without this check the test could also pass if the beasts vanished while the guest was
        // still beside them.
        Assert.Equal(hatched.Length, CreatureEntity.All.Count);
        // Pets only leave with their owner where nobody could drive them away.
        guest.Drive("pet horse");
        RunUntil(() => CreatureEntity.All.Count == hatched.Length + 1);
        // The area from 200 to 255 takes in the beasts at 225 and the guest at 230, but not the
        // host at 20.
        var world = WorldEntity.Instance!;
        (world.minAdventureArea, world.maxAdventureArea) = (new(200, 0, 200), new(255, 255, 255));
        guest.Drive("leave");
        RunUntil(static () => CreatureEntity.All.Count == 1);
    }

    /// <summary>The host answers only some hundred questions about animals at once, and the server drops what goes far beyond.</summary>
    [Fact]
    public void Whoever_joins_sees_the_animals_nearby_first()
    {
        HostHere("seed=1 size=large type=Flat bare=true mode=Building");
        Drive("wait-for loaded = true");
        var home = PlayerCell;
        void Spawn(string kind, Vector3Int offset) => CreatureSystem.SpawnCreatureAt(home + offset, CreatureDataBase.Find(kind)!.id);
        // The far cows are spawned before the horse, so a host that answered in order of spawning
        // would reach the horse last. They stand at least 400 cells away, six to a cell along a
        // row of 100.
        for (var i = 0; i < 600; i++)
            Spawn("cow", new(400, 0, i % 100));
        Spawn("horse", new(5, 0, 0));
        var guest = JoinProcess();
        // The guest prints its creature count as soon as it knows the horse. One means that none
        // of the 600 cows came first.
        Assert.Equal("1", guest.Drive("wait-for creature-distance horse < 100\nprint creatures"));
        // These cows are much closer, 120 cells away and 30 to a cell. The load they cause on this
        // host's runner may peak at a fifth at the most.
        for (var i = 0; i < 3000; i++)
            Spawn("cow", new(120, 0, i % 100));
        Drive("wait 10");
        Assert.InRange(Runner.PeakCallLoad.Share, 0, 0.2);
    }

    [Fact]
    public void Whoever_is_attacked_in_a_crowd_sees_by_what()
    {
        HostHere(FlatWorld + " mode=Survival hour=21");
        Drive("wait-for loaded = true\nteleport 20 66 20");
        var guest = JoinProcess();
        guest.Drive("wait-for loaded = true\nteleport 200 66 200\nend-arrival\nwait 1");
        // The host has answered too many questions.
        var pace = NetworkManager.Instance!.GetBuildPace(PlayerEntity.All.Single(static player => player != Player).GetPlayer())!;
        // The allowance is used up before the wolf exists, so the guest cannot have learned of the
        // wolf from an earlier answer.
        pace.NearQuestions.Take(100_000);
        // The wolf stands 8 cells from the guest and about 250 from the host, which leaves the
        // guest as the target.
        var wolf = CreatureSystem.SpawnCreatureAt(new(200, 66, 192), CreatureDataBase.Find("wolf")!.id)!;
        RunUntil(() => wolf.targetPlayer is not null);
        // This is an expect after a short wait and not a wait-for, because seeing the wolf much
        // later would be no help to its victim.
        guest.Drive("wait 0.5\nexpect creature-distance wolf < 20");
    }

    /// <summary>The guest would come to no harm itself, asleep or in a closed room.</summary>
    [Fact]
    public void A_guest_sets_no_beast_on_somebody_far_away()
    {
        HostHere(FlatWorld + " mode=Survival hour=21");
        // Everything lies on one line along x: the host at 50, the sleeping guest at 120 and the
        // wolf at 110. The wolf is thus 10 cells from the guest and 60 from the host.
        Drive("wait-for loaded = true\nteleport 50 66 128");
        var egg = ItemDataBase.dataBase.OfType<ItemEggData>().First(static egg => egg.creatureData?.Name == "veloceratops");
        JoinProcess().Drive($"wait-for loaded = true\nteleport 120 66 128\ngive {egg.Name}\npose IsSleeping");
        var wolf = CreatureSystem.SpawnCreatureAt(new(110, 66, 128), CreatureDataBase.Find("wolf")!.id)!;
        // The host judges by its own copy of the guest, so that copy must be asleep and in place
        // before the wolf is provoked.
        RunUntil(static () => PlayerEntity.All.Any(static player => player.HasNetworkPose(PlayerEntity.ModelBool.IsSleeping) && Vector3.Distance(player.Transform.Position, new(120, 66, 128)) < 2));
        wolf.ChangeState(CreatureSystem.madState);
        Assert.Null(wolf.nearPlayer);

        // Nor by an arrow.
        wolf.Position = new(70, 66, 128);
        // At 70 the wolf is 20 cells from the host and would choose it. This is the control for
        // the next check, where a hit on behalf of the distant guest takes that victim away.
        Assert.Equal(Player, PlayerEntity.FindVictim(wolf).Player);
        wolf.creatureEntity!.HitFor(PlayerEntity.All.Single(static player => player != Player), () => wolf.creatureEntity.TakeDamageLPC(1));
        Assert.Null(PlayerEntity.FindVictim(wolf).Player);

        // Nor by letting one out.
        BlockTickSystemMK2.RunFrom(new(120, 66, 128), () => wolf = CreatureSystem.SpawnCreatureAt(new(70, 66, 128), wolf.CreatureData.id)!);
        // RunFrom names the guest's cell as the origin of the spawning, and the variable now holds
        // this second wolf. It is just as near the host as the first one was, yet finds no victim.
        Assert.Null(PlayerEntity.FindVictim(wolf).Player);
        // A hit that belongs to no player must not lift the restriction either.
        wolf.creatureEntity!.HitFor(null, () => wolf.creatureEntity.TakeDamageLPC(1));
        Assert.Null(PlayerEntity.FindVictim(wolf).Player);

        // Nor one that it hatches.
        var guest = PlayerEntity.All.Single(static player => player != Player);
        // The call below is made in the guest's name, so the host's copy of the guest must hold
        // the egg first.
        RunUntil(() => guest.hand.Data == egg);
        // Calls the host's private receiver directly, with a CallInfo that names the guest as the
        // sender. The arguments must match the receiver's parameters in order, since reflection
        // checks them only at run time.
        typeof(NetworkManager).GetMethod("OnRPC_SpawnEntity", BindingFlags.Static | BindingFlags.NonPublic)!
            .Invoke(null, [new Vector3Int(110, 66, 128), egg.creatureData!.id, false, new CallInfo(Runner, guest.GetPlayer())]);
        var hatched = Find("veloceratops");
        hatched.Position = new(70, 66, 128);
        Assert.Null(PlayerEntity.FindVictim(hatched).Player);

        // Nor does it send one there by killing it.
        Assert.All(Enumerable.Range(0, 200), _ => Assert.True(Vector3.Distance(wolf.RespawnInRadius(64), Player.Transform.Position) > CreatureSystem.FarPlayerDistance));
    }

    [Fact]
    public void A_guest_sees_what_the_master_decides_and_cannot_decide_itself()
    {
        var host = Host(FlatWorld + " mode=Survival");
        Join();
        Drive("wait-for loaded = true\nwait-for grounded = true");
        host.AnchorAt(Read("cell"));
        // The host stands beyond the range of movement updates, with a pet.
        host.Drive("teleport ~ ~ ~\nspawn cow ~3 ~ ~\nspawn pig ~ ~ ~-3\nspawn crow ~-6 ~ ~");
        // Steps 90 cells towards the roomier side so that the place stays on the map: from x = 100
        // to 190, from x = 200 to 110.
        var far = PlayerCell + Vector3Int.Right * (PlayerCell.X < 128 ? 90 : -90);
        host.AnchorAt($"{far.X} {far.Y} {far.Z}");
        host.Drive("pet WhiteUnicorn\nwait-for creature-state WhiteUnicorn = Tamed\nteleport ~ ~ ~28");
        Drive("wait-for creatures = 4");

        var pig = Find("pig");
        // The host's refusals are logged with this text, and they are expected here.
        LogGuard.Allow("may call it");
        var elsewhere = (Vector3)far;
        // Each of these calls would visibly change the pig: its health, its life, its place or its
        // existence. The guest has no right to any of them.
        foreach (var (name, arguments) in ((string, object[])[])
            [("RPC_SetCurrentHealth", [1f]), ("DyingRPC", []), ("RPC_TeleportAtPoint", [elsewhere]), ("RPC_Despawn", [])])
            Forge(pig.creatureEntity!, name, arguments);
        // Tries the regular way to remove a creature as well, on a pet that belongs to the host.
        Find("WhiteUnicorn").creatureEntity!.DespawnLPC();
        Drive($"spawn sheep {far.X} {far.Y} {far.Z + 28}\npet spider");
        // Calls arrive in order, so the honest one comes last.
        Drive("hit cow 2\nwait-for creature-health cow = 10");
        WaitForAnimation(Find("cow"), "Run");
        // The four are cow, pig, crow and unicorn, so neither the sheep nor the spider came into
        // being and nothing was removed. The pig stands about 95 cells from the host. Had the
        // forged teleport worked, it would be only 28 away.
        host.Drive("expect creatures = 4\nexpect creature-health pig = 10\nexpect creature-distance pig > 60");

        Drive("hit crow 1");
        var crow = Find("crow");
        RunUntil(() => crow.moveState == MoveState.Fly && crow.GetCurrentHeight() > 2);
        WaitForAnimation(crow, "Run");

        // It spares only the host.
        host.Drive("console god");
        host.Drive($"spawn wolf {PlayerCell.X} {PlayerCell.Y} {PlayerCell.Z + 6}");
        Drive("wait-for creature-state wolf = Mad");
        var wolf = Find("wolf");
        WaitForAnimation(wolf, "Attack");
        // The bite has to cost the guest health in its own process, not just play an animation.
        Drive("wait-for health < 20");
        Assert.True(CreatureSystem.IsHostileCreatureNear(Player, 10));
        host.Drive("hit wolf 80");
        WaitForAnimation(wolf, "Death");

        // A distant mirror must not be left behind where the guest could walk up to it.
        host.Drive("wait-for creature-distance WhiteUnicorn < 5\nhit WhiteUnicorn 1");
        Drive("wait-for creature-health WhiteUnicorn = 39");
        // The host stands at an offset of 28 with the pet less than 5 away, so the true offset is
        // between 23 and 33. The lower bound leaves room for a copy that lags behind.
        Assert.InRange(Find("WhiteUnicorn").Position.Z - far.Z, 6, 34);

        var rider = PlayerEntity.GetPlayerByRef(Runner.MasterPlayer)!;
        host.Drive("pet elephant\nmount elephant");
        RunUntil(() => rider.IsMounted);
        // Gives the rider's model time to follow the mount before its height is measured.
        RunFrames(2);
        // The name tag must float a little above the saddle, which shows that the remote rider
        // sits on the elephant and not on the ground or inside it.
        Assert.InRange(rider.playerNick.Transform.Position.Y - rider.Mount!.Model.riderHolder!.Position.Y, 1.2f, 2.2f);
    }

    [Fact]
    public void An_absent_players_pet_belongs_to_nobody_who_takes_the_nickname_after_a_change_of_master()
    {
        var server = JoinArguments[..2];
        var join = $"wait-for scene {SceneUtil.LobbyScene}\njoin-shared \"name={Guid.NewGuid():N} {FlatWorld} mode=Survival\"\nwait-for world = ready";
        // The order of joining matters: the first process becomes master, and the heir must be
        // present with its copy of the horse before the first one is killed.
        var (first, owner, heir) = (StartProcess(server), StartProcess(server), StartProcess(server));
        first.Drive(join);
        owner.Drive($"{join}\nwait-for grounded = true\npet horse\nwait-for creature-owner horse != none");
        var nickname = owner.Read("nickname");
        owner.Drive($"leave\nwait-for scene {SceneUtil.LobbyScene}");
        heir.Drive($"{join}\nwait-for creatures = 1");
        // Only those who were there find the session again.
        NetworkSettings.Instance.server = server[1];
        StartInLobby();
        Drive($"{join}\nwait 31\nleave\nwait-for scene {SceneUtil.LobbyScene}");
        first.Kill();
        heir.Drive("wait-for master = true");

        PlayerSaveUtil.SetPlayerNick(nickname);
        Drive($"{join}\nexpect nickname = \"{nickname}\"\nwait-for creatures = 1");
        // Waits for the taming to arrive first. Until then the horse would seem to have no owner,
        // and the check below would pass without proving anything.
        RunUntil(() => Find("horse").creatureStats.isTamed);
        Assert.False(Find("horse").IsOwnedBy(Player));
    }

    [Fact]
    public void A_guest_heals_its_own_animal_and_the_host_cannot()
    {
        var host = Host(FlatWorld + " mode=Survival");
        Join();
        Drive("wait-for loaded = true\nwait-for grounded = true");
        host.AnchorAt(Read("cell"));
        host.Drive("spawn cow ~3 ~ ~");
        // The cow starts with 12 health: 8 off leaves 4, and one feeding by its owner adds 3 to
        // make 7.
        Drive("wait-for creatures = 1\ntame cow\nwait-for creature-owner cow != none\nhit cow 8\nwait-for creature-health cow = 4\ntame cow\nwait-for creature-health cow = 7");
        // The host's feeding must do nothing, so its hit leads from 7 to 6. Had it healed, the
        // result would be 9.
        host.Drive("wait-for creature-health cow = 7\ntame cow\nhit cow 1\nwait-for creature-health cow = 6");
        Drive("wait-for creature-health cow = 6");

        // Of four quick pieces, only two are needed.
        var cow = Find("cow");
        var food = cow.CreatureData.foodForTamed[0];
        // Two pieces lead from 6 over 9 to 12, which is full health. All four are sent before any
        // answer can arrive, and the two that were not needed must be in the inventory afterwards.
        for (var i = 0; i < 4; i++)
            Local.TameCreatureLPC(cow.creatureEntity!, food);
        Drive($"wait-for item-count {food.Name} = 2\nexpect creature-health cow = 12");
    }

    [Fact]
    public void An_animal_burns_no_faster_beside_two_players()
    {
        var host = Host(FlatWorld + " mode=Survival");
        Join();
        Drive("wait-for loaded = true\nwait-for grounded = true");
        host.AnchorAt(Read("cell"));
        // Builds a stone block three cells wide and two high with a hollow middle, so the cow
        // cannot walk out of the fire.
        host.Drive("teleport ~ ~ ~\nfill ~3 ~ ~-1 ~5 ~1 ~1 stone\nfill ~4 ~ ~ ~4 ~1 ~ air\nspawn cow ~4 ~ ~");
        Drive("wait-for creatures = 1");
        // Counting starts at the first loss of health. Damage dealt once for each player would
        // take the cow below the limit.
        host.Drive("set-block ~4 ~ ~ fire\nwait-for creature-health cow < 12\nwait 3\nexpect creature-health cow > 6");
    }

    [Fact]
    public void A_wolf_cannot_hurt_a_guest_who_positions_a_building()
    {
        var host = Host(FlatWorld + " mode=Survival");
        Join();
        Drive("wait-for loaded = true\nwait-for grounded = true\nkey N\nclick object starterHut_action\nwait-for building = preview");
        host.Drive($"console god\nteleport {PlayerCell.X} {PlayerCell.Y} {PlayerCell.Z + 8}\nspawn wolf {PlayerCell.X} {PlayerCell.Y} {PlayerCell.Z + 3}");
        Drive("wait-for creature-state wolf = Mad");
        var animator = Find("wolf").creatureEntity!.Model.Figure.Animator!;
        // Waiting for the end of each attack makes the second round see a new bite and not the
        // first one again.
        for (var bite = 0; bite < 2; bite++)
        {
            WaitForAnimation(Find("wolf"), "Attack");
            RunUntil(() => animator.GetState().Name != "Attack");
        }
        Drive("expect health = 20");
        host.Drive($"wait-for health-of {Player.Nickname} = 20");
        // The same wolf hurts the guest once the preview is closed, so it was the preview that
        // protected the guest and not the distance.
        Drive("key Escape\nwait-for building = none\nwait-for health < 20");
    }

    [Fact]
    public void After_the_first_day_predators_arrive_around_a_guest_as_they_do_around_the_host()
    {
        var host = Host("seed=7 size=small biome=Hell type=Flat");
        Join();
        var home = PlayerCell;
        // The query runs anew on each call. It leaves out birds and whatever lives more than 2
        // cells below the start, such as beasts in caves.
        var findPredators = () => CreatureSystem.AllActiveCreatures.Where(creature => creature.IsDangerous() && !creature.IsBird && creature.Position.Y >= home.Y - 2);
        // The far place is half a map away along x and wraps at 256, for example from 200 to 72.
        var (near, far) = ($"{home.X} {home.Y} {home.Z}", $"{(home.X + 128) % 256} {home.Y} {home.Z}");
        host.AnchorAt($"{(home.X + 64) % 256} {home.Y} {(home.Z + 128) % 256}");
        Drive($"teleport {near}");
        RunUntil(static () => CreatureSystem.AllActiveCreatures.Count > 0);
        // Some creature already exists at this point, so the empty result is not merely due to
        // spawning that has yet to begin.
        Assert.Empty(findPredators());

        host.Drive("console \"pass_time 24\"");
        Drive($"teleport {far}");
        // Returning before the host has noticed the departure would look to it like standing
        // still. Only x is compared, as the beginning of the printed position.
        RunUntil(() => host.Read($"position-of {Player.Nickname}").StartsWith(far.Split(' ')[0], StringComparison.Ordinal));
        Drive($"teleport {near}");
        RunUntil(() => findPredators().Any());
    }
}
