/*
 * Checks that the peers of one world agree on its blocks, chests, player records and bans, even
 * when a link is slow or a process is frozen, killed or restarted. The tests that compare blocks
 * anchor the peers at one home cell, edit by relative coordinates and let WaitForSameHash compare
 * a hash of the surroundings. A world opened by a host ends when the host leaves and comes back
 * from its save. In one entered with join-shared, another player takes over as master instead.
 */
using System.Diagnostics;

namespace Tamberlyn.Game.Tests.Network;

public class SharedWorldTests : MultiplayerTest
{
    /// <summary>
    /// The range is relative and reaches 12 cells sideways and 6 up and down. Peers must therefore
    /// refer to the same home cell, and an edit further out would not show in the hash.
    /// </summary>
    const string Hash = "world-hash ~-12 ~-6 ~-12 ~12 ~6 ~12";

    [Fact]
    public void Players_who_build_flood_and_blow_up_one_place_end_with_the_same_world()
    {
        var host = Host();
        var home = host.Read("cell");
        host.AnchorAt(home);
        host.Drive("fill ~-10 ~ ~-10 ~-4 ~5 ~-4 stone 3\nfill ~-3 ~-1 ~-9 ~3 ~-1 ~-8 air");
        var slow = Join("slow", new Link(Loss: 0.05, DelayMilliseconds: 75));
        slow.AnchorAt(home);
        WaitForSameHash(host, slow);

        // The host's edit is made later but reaches the server first, so the slow player's wins.
        slow.Drive("set-block ~3 ~ ~ glassBlue");
        host.Drive("set-block ~3 ~ ~ plankOak");

        var late = StartPlayer("late", null, "--join", WorldName);
        slow.Drive("set-block ~ ~-1 ~-9 water\nfill ~1 ~ ~3 ~2 ~ ~3 dynamite\ngive stone\naim ~1 ~ ~3\nclick right");
        // Both keep changing the same cells until the third player is in the world.
        var clock = Stopwatch.StartNew();
        // && binds tighter than ||, so at least ten rounds run, and further ones only until the
        // late player is ready or the time is up.
        for (var round = 0; round < 10 || late.Read("world") != "ready" && clock.Elapsed.TotalSeconds < ConsoleDriver.StepTimeoutSeconds; round++)
        {
            // Round 7, for example, fills as far as ~3 with stone in state 3 and sets a plank at
            // ~-8 ~2 ~1. Columns ~7 and ~8 are also filled by the slow player, which makes the two
            // collide.
            host.Drive($"fill ~6 ~ ~-3 ~8 ~2 ~{round % 4} stone {round % 4}\nset-block ~-8 ~{round % 5} ~{round / 5 % 10} plankOak");
            slow.Drive($"set-block ~7 ~1 ~{round % 3} air\nfill ~7 ~ ~-4 ~9 ~{round % 3} ~2 plankOak");
        }
        late.Drive("wait-for world = ready");
        late.AnchorAt(home);
        // The hashes are worth comparing only once things have settled: the dynamite is gone, and
        // the water has reached the far corner of the trench dug at the start.
        late.Drive("set-block ~7 ~1 ~ glassBlue\nwait-for block ~2 ~ ~3 = air\nwait-for block ~3 ~-1 ~-8 = water");
        var hash = WaitForSameHash(host, slow, late);

        // The session ends with its host, whose save brings the same world back.
        Assert.Equal(0, host.Terminate());
        // The guests must have noticed the end before the host returns, or the join below would be
        // given while still in the old session.
        Array.ForEach([slow, late], static guest => guest.Drive($"wait-for scene {SceneUtil.LobbyScene}"));
        host.Restart();
        host.Drive($"wait-for world = ready\nteleport {home}");
        slow.Drive($"wait-for object Ok\nclick object Ok\njoin {WorldName}\nwait-for world = ready\nteleport {home}");
        Assert.Equal(hash, WaitForSameHash(host, slow));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_shared_template_world_stays_the_same_on_all_peers_after_its_host_is_killed(bool hasDedicatedServer)
    {
        // Without a server the session is found on the local network, where other test runs may be.
        var join = $"wait-for scene {SceneUtil.LobbyScene}\njoin-shared \"name={Guid.NewGuid():N} {RealGameTest.FlatWorld}\"\nwait-for world = ready";
        GameProcess[] peers = [.. ((string[])["host", "heir", "guest", "late"]).Select(name => hasDedicatedServer ? StartPlayer(name) : Start(name))];
        var (host, heir, guest, late) = (peers[0], peers[1], peers[2], peers[3]);
        host.Drive(join);
        var home = host.Read("cell");
        foreach (var player in (GameProcess[])[heir, guest])
        {
            // Not being master shows that the player came into the host's session and did not
            // start its own.
            player.Drive($"{join}\nexpect master = false");
            player.AnchorAt(home);
        }
        host.AnchorAt(home);
        host.Drive("fill ~4 ~ ~4 ~6 ~2 ~6 stone 3\nset-block ~-9 ~ ~-9 dynamiteTriggered");
        WaitForSameHash(host, heir, guest);

        // Nobody has noticed the loss yet, so without a dedicated server these changes reach no one.
        host.Kill();
        heir.Drive("set-block ~3 ~ ~ glassBlue\nset-block ~3 ~1 ~ glassBlue\nset-block ~-9 ~ ~9 water");
        // Both players set ~3 ~1 ~, but to different blocks. The test names no winner for that
        // cell and only wants the peers to agree in the hash later.
        guest.Drive("set-block ~3 ~2 ~ plankOak\nset-block ~3 ~1 ~ plankOak\nset-block ~4 ~ ~4 plankOak");
        heir.Drive("wait-for master = true\nwait-for block ~3 ~2 ~ = plankOak\nwait-for block ~4 ~ ~4 = plankOak\nwait-for block ~-9 ~ ~-9 = air\nwait-for block ~-7 ~ ~9 = water");
        guest.Drive("wait-for block ~3 ~ ~ = glassBlue\nwait-for players = 2");

        // A change whose echo was lost must not shield its cell.
        heir.Drive("set-block ~3 ~2 ~ stone");
        guest.Drive("wait-for block ~3 ~2 ~ = stone");
        // For whoever joins while water spreads, its thin edge may flow another way.
        WaitForSameHash(heir, guest);

        // Who was here finds the others again. Nobody new comes into what a master has left behind.
        guest.Drive($"wait 31\nleave\n{join}\nexpect master = false");
        guest.AnchorAt(home);
        WaitForSameHash(heir, guest);
        // The heir is still master of the old session, so being master proves that the late player
        // got a new one under the same name.
        late.Drive($"{join}\nexpect master = true");
    }

    [Fact]
    public void What_a_guest_builds_while_the_master_is_lost_reaches_the_next_one_in_its_first_frame()
    {
        var join = $"wait-for scene {SceneUtil.LobbyScene}\njoin-shared \"name={Guid.NewGuid():N} {RealGameTest.FlatWorld}\"\nwait-for world = ready";
        var (host, heir, guest) = (StartPlayer("host"), StartPlayer("heir"), StartPlayer("guest"));
        foreach (var player in (GameProcess[])[host, heir, guest])
        {
            player.Drive(join);
            player.AnchorAt(host.Read("cell"));
        }
        host.Kill();
        // The heir is frozen about 3.3 seconds after the kill and wakes after 3.5 more, at about
        // 6.8, so the fifth second passes while it sleeps.
        guest.Drive("set-block ~3 ~2 ~ plankOak\nwait 3.3");
        // The server drops the master after 5 seconds. The heir hears of that and of the block at once.
        heir.Freeze();
        Thread.Sleep(3500);
        heir.Resume();
        heir.Drive("wait-for master = true\nwait-for block ~3 ~2 ~ = plankOak");
    }

    /// <summary>Nobody could take over, and the world would be gone.</summary>
    [Fact]
    public void Whoever_is_alone_in_a_shared_template_world_keeps_it_when_the_connection_pauses()
    {
        var player = StartPlayer("player");
        player.Drive($"wait-for scene {SceneUtil.LobbyScene}\njoin-shared \"name={Guid.NewGuid():N} {RealGameTest.FlatWorld}\"\nwait-for world = ready");
        player.Freeze();
        // Longer than the 5 seconds after which the server drops a master that is silent.
        Thread.Sleep(7000);
        player.Resume();
        player.Drive("wait 2\nexpect world = ready\nexpect master = true");
    }

    [Fact]
    public void Guests_of_a_players_own_copy_of_a_ready_made_world_see_it_with_the_players_changes()
    {
        var host = StartPlayer("host");
        // Both files share a stem named after the world, the same name that the restart below
        // passes on. CreateDirectory also accepts a folder that exists already.
        var stem = Path.Combine(Directory.CreateDirectory(Path.Combine(host.DataFolder, "Save")).FullName, WorldName);
        File.Copy(Path.Combine(Assets.Root, "Worlds", "CastleTown.inf"), stem + ".inf");
        File.WriteAllBytes(stem + ".dat", RecordFile.Encode(new WorldSave { snapshotName = "castle_town" }));
        host.Restart("--server", ServerAddress, "--world", $"name={WorldName}", "--host");
        host.Drive("wait-for world = ready");
        var home = host.Read("cell");
        host.AnchorAt(home);
        // Made before the guest joins, so the guest must receive these stones on top of the
        // ready-made blocks.
        host.Drive("fill ~4 ~ ~4 ~6 ~2 ~6 stone 3");
        var guest = Join();
        guest.AnchorAt(home);
        WaitForSameHash(host, guest);
    }

    [Fact]
    public void A_guest_arrives_under_a_grey_sky_in_rain_and_far_from_the_host_meets_animals_and_gets_the_stone_that_it_mines()
    {
        var host = Host("seed=7 size=small biome=MixedForest mode=Survival");
        host.Drive("teleport 40 80 40\nweather rain");
        var guest = Join();
        // After only 0.2 seconds, a sky that faded slowly from clear to grey would fail here.
        guest.Drive("wait-for weather = Rain\nwait 0.2\nexpect overcast > 0.8");
        // The inner count is read while the string is built, so before the teleport. More
        // creatures than on arrival must therefore appear.
        guest.Drive($"wait-for loaded = true\nteleport 220 75 220\nwait-for creatures > {guest.Read("creatures")}");
        // A room of 3 by 3 by 3 cells gives the guest a place to stand underground. The block at x
        // = 223 is in its wall.
        host.Drive("fill 220 30 220 222 32 222 air");
        guest.Drive("wait-for block 222 32 222 = air\nteleport 220 30 220\ngive pickTitanium\nmine 223 31 220\nwait-for drops = 1");
    }

    [Fact]
    public void In_adventure_mode_a_guest_can_open_a_gate_and_set_off_a_tripwire_but_changes_no_other_block()
    {
        var host = Host($"{RealGameTest.FlatWorld} mode=Adventure");
        var home = host.Read("cell");
        host.AnchorAt(home);
        host.Drive("set-block ~2 ~ ~ chest\nopen-chest ~2 ~ ~\nclose-chest stone 5\nfill ~4 ~ ~4 ~6 ~2 ~6 stone 3\nset-block ~ ~ ~2 gateWood\nset-block ~ ~ ~-2 wireTrap");
        var (cheater, witness) = (Join("cheater"), Join("witness"));
        cheater.AnchorAt(home);
        witness.AnchorAt(home);
        var hash = WaitForSameHash(host, cheater, witness);

        // These drive commands bypass the client's own checks.
        cheater.Drive("fill ~4 ~-2 ~4 ~7 ~3 ~7 air\nset-block ~-3 ~ ~ water\nset-block ~2 ~ ~ chest\nset-block ~2 ~ ~ air\nwait-for block ~2 ~ ~ = chest\nset-block ~ ~ ~2 gateWood 1");
        Assert.Equal(hash, WaitForSameHash(host, cheater, witness));
        Array.ForEach([host, witness], static peer => peer.Drive("expect chest ~2 ~ ~ = \"stone 5\""));

        // The same gate as before, but now with the state Open, which has to get through.
        cheater.Drive($"set-block ~ ~ ~2 gateWood {CellState.Open}\nteleport ~ ~ ~-2");
        Array.ForEach([host, witness], static peer => peer.Drive($"wait-for block-state ~ ~ ~2 = {CellState.Open}\nwait-for block ~ ~ ~-2 = air"));
    }

    [Fact]
    public void Held_items_chests_and_player_records_are_shared()
    {
        var host = Host();
        var home = $"teleport {host.Read("cell")}";
        host.Drive($"{home}\ngive torch\nset-block ~2 ~ ~ chest\nopen-chest ~2 ~ ~\nclose-chest stone 5");
        var guest = Join();
        guest.Drive($"{home}\nexpect chest ~2 ~ ~ = \"stone 5\"\nwait-for held-by {host.Read("nickname")} = torch\ngive swordIron");
        host.Drive($"wait-for held-by {guest.Read("nickname")} = swordIron");

        OpenChest(guest);
        host.Drive("open-chest ~2 ~ ~\nexpect chest-open = false");
        guest.Drive("close-chest torch 2");
        host.Drive("wait-for chest ~2 ~ ~ = \"torch 2\"");

        // Leaving frees an open chest and sends the player's record.
        OpenChest(guest);
        // The master lets the body follow the jump.
        guest.Drive("teleport ~5 ~ ~7\nwait 0.5\ngive glassBlue 9");
        var cell = guest.Read("cell");
        guest.Drive($"leave\nwait-for scene {SceneUtil.LobbyScene}");
        // The guest left with the chest open. Waiting for one player makes sure that the host has
        // handled the departure before it tries.
        host.Drive("wait-for players = 1\nopen-chest ~2 ~ ~\nexpect chest-open = true");
        guest.Drive($"join {WorldName}\nwait-for world = ready\nexpect cell = {cell}\nexpect slot 1 = \"glassBlue 9\"");

        // A host that leaves collects the records into its save.
        guest.Drive("give stone 3");
        host.Drive($"wait-for players = 2\nleave\nwait-for scene {SceneUtil.LobbyScene}");
        guest.Drive("wait-for \"The world has closed\"");
        host.Restart();
        host.Drive("wait-for world = ready");
        guest.Restart();
        // Slot 1 held glass when the guest last left by itself, so stone shows that the host has
        // saved the newer record.
        guest.Drive("wait-for world = ready\nexpect slot 1 = \"stone 3\"");
    }

    [Fact]
    public void Muted_kicked_and_banned_players_are_treated_so_and_told()
    {
        var host = Host();
        var (admin, guest) = (Join("admin"), Join());
        var (adminNick, nick) = (admin.Read("nickname"), guest.Read("nickname"));
        admin.Drive($"wait-for chat = \"{nick} joined the world\"");
        guest.Drive("say \"hello there\"");
        admin.Drive($"wait-for chat = \"{nick}: hello there\"");

        host.Drive($"console \"add_admin {adminNick}\"");
        admin.Drive($"wait-for admin = true\nconsole \"mute {nick}\"");
        // The notice is still what the chat shows after the second message, so that message did
        // not appear even for its sender.
        guest.Drive("wait-for \"You are muted.\"\nsay \"still here\"\nexpect chat = \"You are muted.\"");

        admin.Drive($"console \"kick {nick}\"\nwait-for chat = \"{nick} left the world\"");
        guest.Drive($"wait-for scene {SceneUtil.LobbyScene}\njoin {WorldName}\nwait-for world = ready\nexpect muted = false");

        const string Notice = "wait-for \"You have been banned from this world.\"\nclick object Ok";
        host.Drive($"wait-for players = 3\nconsole \"ban {nick}\"\nwait-for players = 2");
        guest.Drive(Notice);

        // The ban is saved with the world.
        Assert.Equal(0, host.Terminate());
        admin.Drive($"wait-for scene {SceneUtil.LobbyScene}");
        host.Restart();
        host.Drive("wait-for world = ready");
        guest.Drive($"join {WorldName}\n{Notice}");
        host.Drive($"console \"unban {nick}\"");
        guest.Drive($"join {WorldName}\nwait-for world = ready");
    }

    /// <summary>Repeats the request, which the host refuses until the player's position has reached it.</summary>
    static void OpenChest(GameProcess player)
    {
        // Fifty tries with a wait of 0.2 seconds each allow at least ten seconds. If the chest
        // stays shut, the wait below reports it.
        for (var attempt = 0; attempt < 50 && player.Read("chest-open") != "true"; attempt++)
            player.Drive("open-chest ~2 ~ ~\nwait 0.2");
        player.Drive("wait-for chest-open = true");
    }

    /// <summary>Waits until all peers have had the same hash for longer than a block tick.</summary>
    static string WaitForSameHash(params GameProcess[] peers)
    {
        string[] hashes = [];
        for (var clock = Stopwatch.StartNew(); clock.Elapsed.TotalSeconds < ConsoleDriver.StepTimeoutSeconds; Thread.Sleep(1500))
        {
            var previous = hashes;
            hashes = [.. peers.Select(static peer => peer.Read(Hash))];
            // The first round has nothing to compare with, so the earliest return comes after 1.5
            // seconds. With two peers, readings of A B, then B B, then B B return B in the third
            // round, because all four values of two rounds must agree. A hash of none is not
            // accepted, even if the peers share it.
            if (hashes.Concat(previous).Distinct().Count() == 1 && previous.Length > 0 && hashes[0] != "none")
                return hashes[0];
        }
        // Carries the last readings in the order of the peers, which shows who differs.
        throw new DriveException($"The worlds still differ: {string.Join(", ", hashes)}");
    }
}
