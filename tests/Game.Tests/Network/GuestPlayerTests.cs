/*
 * Checks where players arrive, die and respawn in a session, and what they keep: their health,
 * items, fields, name and bed. Depending on the test, this process is the host, a guest or a
 * member of a shared world whose first player crashes, and the other players are separate
 * processes driven by scripts. Positions are usually read before somebody moves, dies or leaves,
 * and later compared with what another process has learned. Several tests therefore wait until the
 * host's copy of a player has caught up before they go on.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Network;

public class GuestPlayerTests : GuestTest
{
    const string SurvivalWorld = FlatWorld + " mode=Survival";
    /// <summary>
    /// Lava flows slowly, so the cells at and below the feet are checked only after a wait. Landing
    /// beside it would otherwise count as dry.
    /// </summary>
    const string OnDryLand = "wait-for loaded = true\nwait-for grounded = true\nwait 4\nexpect block ~ ~-1 ~ != lava\nexpect block ~ ~ ~ != lava";

    /// <summary>
    /// The layer beneath the feet becomes a square of lava 19 or 81 cells wide around the start, so
    /// a newcomer has to be moved a short way in one case and a long way in the other.
    /// </summary>
    [Theory, InlineData(9), InlineData(40)]
    public void A_newcomer_begins_beside_the_lava_that_somebody_has_poured_over_the_start(int radius)
    {
        var host = Host(SurvivalWorld);
        host.Drive($"wait-for loaded = true\nwait-for grounded = true\nfill ~-{radius} ~-1 ~-{radius} ~{radius} ~-1 ~{radius} lava\nteleport 20 70 20");
        Join();
        Drive($"{OnDryLand}\nexpect health = 20");
    }

    /// <summary>
    /// Runs once in a world shared through the server and once in a hosted one. In both, the guest
    /// must come back to a world that another process still runs, hence the checks that it is not
    /// the master.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Who_returns_does_not_arrive_in_the_lava_that_somebody_has_poured_there_since(bool isShared)
    {
        var server = JoinArguments[..2];
        var join = (isShared ? $"join-shared \"name={Guid.NewGuid():N} {SurvivalWorld}\"" : $"join {WorldName}") + "\nwait-for loaded = true\nwait-for grounded = true";
        var host = isShared ? StartProcess(server) : Host(SurvivalWorld);
        host.Drive(isShared ? $"wait-for scene {SceneUtil.LobbyScene}\n{join}" : "wait-for loaded = true\nwait-for grounded = true");
        var guest = StartProcess(server);
        guest.Drive($"wait-for scene {SceneUtil.LobbyScene}\n{join}\nexpect master = false\nleave\nwait-for scene {SceneUtil.LobbyScene}");
        // The pool covers 9 cells in each direction, from below the feet to head height, and so
        // takes in the place where the guest was when it left. The host then moves out of it.
        host.Drive("fill ~-9 ~-1 ~-9 ~9 ~1 ~9 lava\nteleport 20 70 20");
        guest.Drive($"{join}\nexpect master = false\n{OnDryLand}\nexpect health = 20");
    }

    /// <summary>
    /// The flag decides who takes over after the crash. If true, this process is the second to join
    /// and becomes master itself. If false, another process has joined before it and inherits the
    /// world.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void What_a_death_costs_while_the_host_of_a_shared_world_crashes_lies_there_afterwards_and_fields_go_on_growing(bool isNextHost)
    {
        var server = JoinArguments[..2];
        var join = $"join-shared \"name={Guid.NewGuid():N} {FlatWorld} mode=Survival\"\nwait-for world = ready\nwait-for grounded = true";
        var host = StartProcess(server);
        host.Drive($"wait-for scene {SceneUtil.LobbyScene}\n{join}");
        if (!isNextHost)
            StartProcess(server).Drive($"wait-for scene {SceneUtil.LobbyScene}\n{join}");
        NetworkSettings.Instance.server = server[1];
        StartInLobby();
        Drive($"{join}\nexpect master = false\ngive wheatSeed\naim ~2 ~-1 ~ top\nclick right\nwait-for block ~2 ~ ~ = sprout\ngive stone 5");
        // The list holds the cells of the sprouts, not of the soil beneath them.
        var fields = new List<Vector3Int> { PlayerCell + new Vector3Int(2, 0, 0) };
        if (isNextHost)
        {
            var friend = StartProcess(server);
            friend.Drive($"wait-for scene {SceneUtil.LobbyScene}\n{join}\ngive wheatSeed\naim ~-2 ~-1 ~ top\nclick right\nwait-for block ~-2 ~ ~ = sprout");
            fields.Add(ReadCell(friend) + new Vector3Int(-2, 0, 0));
        }
        host.Kill();
        // The death follows the kill at once, while no new master has taken over yet, so the
        // dropped items have no host to receive them.
        Player.DamageSelf(ConsoleManager.LethalDamage);
        Drive($"expect dead = true\nwait-for players = 2\nwait-for drops > 0");
        // Exactly one stack of five means that the stones were neither lost nor dropped twice.
        Assert.Single(DropEntity.All, static drop => drop.drop is { baseData.Name: "stone", count: 5 });
        // Growth is looked up in this process, which only knows it reliably as the new master.
        if (!isNextHost)
            return;
        // Growth is recorded for the soil, one cell below the sprout. It must be known for the
        // friend's field as well as for this player's own.
        RunUntil(() => fields.TrueForAll(static field => GameTimeEventHandler.Instance!.IsGrowing(field + Vector3Int.Down)));
        Drive("console \"grow_all\"");
        // The plant has to turn into something else and not simply disappear, so air is ruled out
        // as well.
        foreach (var field in fields)
            Drive($"wait-for block {field.X} {field.Y} {field.Z} != sprout\nexpect block {field.X} {field.Y} {field.Z} != air");
    }

    [Fact]
    public void A_late_joiner_learns_the_level_and_invisibility_of_earlier_players()
    {
        Host(SurvivalWorld).Drive("console \"add_exp 150\"\nconsole \"invisible\"\nwait-for level = 3");
        Join();
        // The level and the invisibility were set before this player joined, so they can only come
        // from the state sent on arrival.
        RunUntil(static () => PlayerEntity.GetPlayerByRef(Runner.MasterPlayer) is { stateData.visible: false } host && host.GetLevel() == 3);
    }

    [Fact]
    public void Guests_arrive_and_respawn_apart_from_the_others_and_in_sight_of_the_host()
    {
        Host(SurvivalWorld);
        JoinProcess();
        Join();
        RunUntil(static () => PlayerEntity.All.Count == 3 && GetDistances().Min() > 2);
        var host = PlayerEntity.GetPlayerByRef(Runner.MasterPlayer)!;
        Assert.True(GetDistances().Max() < 9);
        // The newcomer stands within about 45 degrees of the host's view, and by the next check
        // faces the host to within about 26 degrees.
        Assert.True(Vector3.Dot(host.Transform.Forward, Vector3.Normalize(Player.Transform.Position - host.Transform.Position)) > 0.7f);
        Assert.True(Vector3.Dot(Player.Transform.Forward, Vector3.Normalize(host.Transform.Position - Player.Transform.Position)) > 0.9f);

        // The place of respawn is set to exactly where the host stands, so the guest has to be
        // moved aside.
        WorldEntity.Instance!.specificPosition = host.Transform.Position;
        Player.DamageSelf(ConsoleManager.LethalDamage);
        Drive("respawn\nwait-for dead = false");
        RunUntil(static () => GetDistances().Min() > 2);

        // Yields each pair in both directions, six distances for three players. With fewer than
        // two players the sequence is empty and Min throws, which is why the first wait tests the
        // count beforehand.
        static IEnumerable<float> GetDistances() =>
            from one in PlayerEntity.All from other in PlayerEntity.All where one != other select Vector3.Distance(one.Transform.Position, other.Transform.Position);
    }

    /// <summary>Saved pets and vehicles know their owner by the name.</summary>
    [Fact]
    public void Who_got_a_number_because_the_name_was_taken_keeps_it()
    {
        HostHere(SurvivalWorld);
        var guest = JoinProcess();
        var name = guest.Read("nickname");
        guest.Drive($"leave\nwait-for scene {SceneUtil.LobbyScene}");
        RunUntil(() => WorldEntity.Instance!.playerRecords.All.Values.Any(record => record.nickname == name));
        // Changes the stored record in place, as though the name had been taken on the first
        // visit. The guest still asks for the plain name when it rejoins and must be given the
        // stored one.
        WorldEntity.Instance!.playerRecords.All.Values.Single(record => record.nickname == name).nickname += "2";
        guest.Drive($"join {WorldName}\nwait-for world = ready\nwait-for nickname = {name}2");
    }

    /// <summary>
    /// The placeholders stand for a block 5 cells wide and 31 high around the start, two cells of
    /// its core, the start cell alone, and a layer of 3 by 3. The traps are thus a solid tower, a
    /// tower with water or a single gap inside, a tower on a wide floor, and dynamite around a
    /// plate.
    /// </summary>
    [Theory]
    [InlineData("fill {0} stone")]
    [InlineData("fill {0} stone\nfill {1} water 15")]
    [InlineData("fill {0} stone\nset-block {2} air")]
    [InlineData("fill 80 65 80 180 65 180 plankOak\nfill {0} stone")]
    [InlineData("fill {3} dynamite\nset-block {2} plate")]
    public void Nobody_can_build_a_trap_where_newcomers_arrive(string trap)
    {
        HostHere(FlatWorld + " mode=Survival");
        Drive("wait-for loaded = true\nwait-for grounded = true");
        // Read before the teleport, since the trap must enclose the place of arrival and not the
        // host's new position.
        var start = PlayerCell;
        Drive("teleport 30 66 30\n" + string.Format(trap, $"{start.X - 2} {start.Y} {start.Z - 2} {start.X + 2} {start.Y + 30} {start.Z + 2}", $"{start.X} {start.Y} {start.Z} {start.X} {start.Y + 1} {start.Z}", $"{start.X} {start.Y} {start.Z}",
            $"{start.X - 1} {start.Y} {start.Z - 1} {start.X + 1} {start.Y} {start.Z + 1}"));
        var newcomer = JoinProcess();
        // The height rules out a landing on top of the tower, and the free cell at the head rules
        // out being stuck. The step forward and the wait would set off a plate nearby.
        newcomer.Drive($"wait-for loaded = true\nwait-for grounded = true\nexpect y < {start.Y + 2}\nexpect block ~ ~1 ~ = air\nkey W 1\nwait 4\nexpect health = 20");
    }

    /// <summary>However long the lava takes to get there.</summary>
    [Fact]
    public void Nobody_burns_in_a_closed_room_where_they_have_arrived()
    {
        HostHere(FlatWorld + " mode=Survival");
        // The shell is 3 cells wide with two cells of air inside, just enough for the player.
        Drive("wait-for loaded = true\nteleport 100 66 100\nwait-for grounded = true\nfill ~-1 ~-1 ~-1 ~1 ~3 ~1 stone\nfill ~ ~ ~ ~ ~1 ~ air");
        Local.FixY(Player.Transform.Position);
        // The lava is placed long after the arrival, in the cell of the player's head.
        Drive("wait 31\nset-block ~ ~1 ~ lava\nwait-for block ~ ~ ~ = air\nwait 2\nexpect health = 20");
    }

    [Fact]
    public void The_host_knows_at_once_where_a_guest_respawns_on_land_and_beside_its_bed()
    {
        HostHere(SurvivalWorld);
        var process = JoinProcess();
        process.Drive("wait-for loaded = true\nteleport 120 66 120");
        var guest = PlayerEntity.All.Single(static player => !player.IsMine);
        Respawn();

        // The bed counts as home only after it has been slept in, so the script lies down and gets
        // up before the guest moves far away.
        process.Drive("teleport 30 66 30\ngive bedRed\naim ~ ~-1 ~2 top\nclick right\nwait-for block ~ ~ ~2 = bedRed\naim ~ ~ ~2\nclick right\nwait-for activity = sleeping\nwait 1\nkey Space\nwait-for activity = none");
        process.Drive("teleport 220 66 220");
        Respawn();
        Assert.InRange(Vector3.Distance(ReadCell(process), new(30, 66, 32)), 0, 2);

        // What a modified guest could send, to come back beside somebody else's bed.
        var (id, bedside) = (guest.Guid, ReadCell(process));
        // The rightful home is sent first, which proves that this way of sending works. Otherwise
        // the refusal of the foreign bed could be mistaken for a message that never arrived.
        SendHome(bedside);
        RunUntil(HasOwnHome);
        SendHome(new(200, 66, 200));
        RunFrames();
        Assert.True(HasOwnHome());

        // The foreign bed is about 240 cells from the guest's own, so a limit of 8 tells them
        // apart.
        bool HasOwnHome() => WorldEntity.Instance!.playerSaveDictionary.GetValueOrDefault(id)?.home is { } home && Vector3.Distance(home.bed, bedside) < 8;

        // Hands the save straight to the host's listener with the guest as its sender, so it is
        // handled without a trip over the network.
        void SendHome(Vector3Int bed) => ((IRunnerListener)NetworkManager.Instance!).OnReliableData(Runner, guest.GetPlayer(), new(0, 0, 0, NetworkManager.PLAYER_SAVE_INVENTORY_STREAM_KEY),
            BinarySerializer.Serialize(new PlayerSave { id = id, home = new() { bed = bed, bedside = bed } }));

        // Kills the guest from the host and lets it respawn almost at once. At least 30 cells
        // between death and home show that it really moved, and the host must know the new place
        // after only a moment.
        void Respawn()
        {
            Vector3 death = ReadCell(process);
            // The host has to know the place of death first, or its old knowledge could pass for
            // the new position.
            RunUntil(() => Vector3.Distance(guest.KnownPosition!.Value, death) < 1);
            Drive($"console \"kill {guest.Nickname}\"");
            process.Drive("wait-for dead = true\nwait 0.1\nrespawn\nwait-for dead = false\nwait 0.3");
            Vector3 home = ReadCell(process);
            Assert.InRange(Vector3.Distance(death, home), 30, 300);
            Assert.InRange(Vector3.Distance(home, guest.KnownPosition!.Value), 0, 2);
        }
    }

    [Fact]
    public void All_items_stay_at_the_place_of_death_when_a_guest_respawns_at_once()
    {
        var host = Host(SurvivalWorld);
        Join();
        Drive("wait-for loaded = true");
        // Arriving players make room for each other.
        RunUntil(static () => Vector3.Distance(Player.Transform.Position, PlayerEntity.GetPlayerByRef(Runner.MasterPlayer)!.Transform.Position) > 2);
        Drive("wait-for grounded = true");
        host.Drive($"wait-for position-of {Player.Nickname} = {PlayerCell.X} {PlayerCell.Y} {PlayerCell.Z} within 1");
        // Full containers hold more stacks than one call can carry.
        while (Local.TryAddSlot(SlotProvider.Create(ItemDataBase.Instance!.rod!, 1))) { }
        // Noted before the death, because the player's own position changes with the respawn.
        var deathPosition = Player.Transform.Position;
        Player.DamageSelf(ConsoleManager.LethalDamage);
        Drive("expect dead = true\nwait 0.1\nrespawn\nwait-for dead = false\nwait-for drops = 46");
        Assert.All(DropEntity.All, drop => Assert.InRange(Vector3.Distance(drop.Position, deathPosition), 0, 2));

        // What the host has lost stays there, too, if a guest asks for it against the rules.
        host.Drive($"give ingotGold 5\nteleport 120 66 120\nconsole \"kill {host.Read("nickname")}\"");
        Drive("teleport 123 66 120");
        RunUntil(static () => FindGold() is { Age: > 4 });
        // Asks again and again for two seconds, so that a refusal does not depend on one unlucky
        // moment.
        for (var end = Time.RealTimeSeconds + 2; Time.RealTimeSeconds < end; RunFrames())
        {
            NetworkManager.RPC_RequestPickUp(Runner, FindGold()?.Object);
            // The server ends the connection of a guest who floods it.
            Thread.Sleep(50);
        }
        Assert.NotNull(FindGold());

        // The guest takes only its own of two equal stacks.
        Drive("teleport 120 66 120\nwait-for \"This belongs to\"\ngive ingotGold 5\nwait 2\nexpect item-count ingotGold = 5");
        // The test's own frames run faster than the host's.
        host.Drive($"wait-for position-of {Player.Nickname} = 120 66 120 within 1");
        // The guest dies where the host's gold lies, which leaves two stacks of five. Ending with
        // 5 and not 10 shows that it got back its own alone, and the other must still be there.
        Player.DamageSelf(ConsoleManager.LethalDamage);
        Drive("wait-for dead = true\nwait 0.1\nrespawn\nwait-for dead = false\nteleport 120 66 120\nwait-for item-count ingotGold = 5\nwait 2\nexpect item-count ingotGold = 5");
        Assert.NotNull(FindGold());

        static DropEntity? FindGold() => DropEntity.All.FirstOrDefault(static drop => drop.drop?.baseData?.Name == "ingotGold");
    }
}
