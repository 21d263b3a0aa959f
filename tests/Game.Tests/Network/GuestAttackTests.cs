/*
 * Plays a guest that sends requests by hand, past the game's own controls, and checks that the
 * host or the master of a shared world limits them while ordinary play goes on. In most tests Host
 * starts another game process that this one joins, so unprefixed steps run in the guest; with
 * HostHere the roles are swapped. Drive and Read steer a process with text commands, while
 * NetworkManager, Forge and ForgeStatic send single calls. The other side handles those calls
 * later, so a test waits before it looks at the result, often for a chat message "done" sent after
 * them. It also waits until the other side has loaded and knows where the guest is, since distance
 * decides many cases.
 */
using System.Globalization;
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Network;

/// <summary>What a modified guest can send besides invalid values, which <see cref="EveryCallTests"/> covers.</summary>
public sealed class GuestAttackTests : GuestTest
{
    [Fact]
    public void A_guest_cannot_freeze_wall_in_or_impersonate_others_nor_take_powers_or_keep_a_chest()
    {
        var host = Host(FlatWorld + " mode=Building");
        host.AllowError("was ignored");
        var (cell, hostNick) = (host.Read("cell"), host.Read("nickname"));
        // Host and guest both go to this cell, so "~2 ~ ~" names the same chest and "~ ~3 ~" the
        // same spot overhead in the commands of either.
        host.Drive($"teleport {cell}\nset-block ~2 ~ ~ chest");
        Join();
        Drive($"teleport {cell}\nwait-for players = 2\nwait-for loaded = true");
        var (nick, home) = (Player.Nickname, PlayerCell);
        // The calls below must find the guest already beside the host. Only the start of the X
        // text is compared, so a position of 100.5 counts for cell 100.
        RunUntil(() => host.Read($"position-of {nick}") is var position && position.StartsWith(cell.Split(' ')[0], StringComparison.Ordinal));

        host.Drive($"wait-for shown {nick} = true");

        // The flight divides by the speed, so this one had an endless step.
        var ammo = ItemDataBase.dataBase.First(static item => item is ItemWeaponData)!.GetID();
        // At 1e-30 cells a second, even ten cells would take 1e31 seconds. If the host choked on
        // that, the "done" below would never show up and the test would fail there.
        NetworkManager.RPC_ServerSpawnProjectile(Runner, Player.Transform.Position, Quaternion.Identity, 1e-30f, 1, ammo, 0, 0, 0, hideOnImpact: true, hasOwner: true);
        // The host stands in the same cell, so this bedrock would hang over its head too.
        NetworkManager.SendUpdateBlockOthers(home + Vector3Int.Up * 3, 0, (ushort)BlockDataBase.Instance.bedrock.id, dropReplaced: false);
        Forge(Player, "RPC_SetVisible", false);
        // The line break would let the rest of the text start a chat line with the host's name, as
        // if the host had said it. The check for the nickname with a colon further down looks for
        // just that.
        NetworkManager.RPC_ReceiveDeathMessageEvent(Runner, nick, $"x\n{hostNick}: my password", PlayerEntity.DeathCause.Murder);
        NetworkManager.RPC_SendReport(Runner, nick, $"x\n{hostNick}: my password", "");
        // Sent last, so its arrival is the sign that the host has been through the calls above.
        // Without it, the expectations could pass merely because nothing had arrived yet.
        NetworkManager.LPC_SendChatMessageEvent(nick, "done");
        RunUntil(() => host.Read("chat") == $"{nick}: done");
        host.Drive($"expect block ~ ~3 ~ = air\nexpect shown {nick} = true");
        Assert.DoesNotContain($"{hostNick}:", host.Read("chat-log"));
        // The host tells the guest what the cell really holds.
        Drive("wait-for block ~ ~3 ~ = air");

        Drive("open-chest ~2 ~ ~\nwait-for chest-open = true");
        // A modified guest doesn't close it.
        typeof(ChestInteractEntity).GetProperty(nameof(ChestInteractEntity.Current))!.SetValue(null, null);
        // From 60 cells away the guest can't be using the chest any more, although it never said
        // that it had closed it.
        Drive("teleport ~60 ~10 ~");
        // The host learns only after a while that the guest has gone, so it tries again until the
        // chest opens for it.
        RunUntil(() => host.Drive("open-chest ~2 ~ ~\nprint chest-open") == "true");
    }

    /// <summary>
    /// The refusals come first, from 60 cells away, and then the same harm by a fair way from
    /// nearby, so that a host that simply ignored guests would fail too.
    /// </summary>
    [Fact]
    public void A_guest_in_survival_shoots_only_from_where_it_is_and_hatches_no_crowd()
    {
        var host = Host(FlatWorld + " mode=Survival");
        host.Drive("wait-for loaded = true\nwait-for grounded = true\nend-arrival");
        var victim = ReadCell(host);
        Join();
        Drive($"wait-for loaded = true\nteleport {victim.X + 60} {victim.Y} {victim.Z}\nwait-for players = 2");
        var arrow = BlockDataBase.Instance.arrowTrap.arrowTrapData!;
        // The arrow has a trap's own speed, damage and ammunition and starts 1.5 cells from the
        // host, so nothing but the distance to the guest and the missing trap gives it away.
        NetworkManager.RPC_ServerSpawnProjectile(Runner, victim + new Vector3(-1.5f, 1, 0), Angles.FromEuler(0, 90, 0), arrow.speed, arrow.damage, arrow.ammoID + ItemDataBase.FirstId, 0, 1, 0,
            hideOnImpact: true, hasOwner: false);
        NetworkManager.LPC_SendChatMessageEvent(Player.Nickname, "done");
        RunUntil(() => host.Read("chat") == $"{Player.Nickname}: done");
        // Half a second is ample for an arrow that starts so close, so a full health of 20 means
        // that none flew.
        host.Drive("wait 0.5\nexpect health = 20");

        // The host follows the signal of a button within the guest's reach.
        Drive($"teleport {victim.X + 15} {victim.Y} {victim.Z}");
        // A player standing in cell 66 has its position at 65.5, hence the half subtracted from
        // the height.
        host.Drive($"wait-for position-of {Player.Nickname} = {victim.X + 15} {victim.Y - 0.5f} {victim.Z} within 1");
        var trap = victim + new Vector3Int(-2, 0, 0);
        // The host refuses it until it has followed the guest's body there.
        RunUntil(() =>
        {
            NetworkManager.SendUpdateBlockOthers(trap, 1, BlockDataBase.ArrowTrapID, dropReplaced: false);
            return host.Read($"block {trap.X} {trap.Y} {trap.Z}") == "arrowTrap";
        });
        // The button goes into the cell next to the trap, so that its signal reaches the trap
        // directly.
        NetworkManager.SendUpdateBlockOthers(trap + Vector3Int.Forward, 0, BlockDataBase.ButtonID, dropReplaced: false);
        // The counterpart to the refused arrow: here the host's health has to drop, or the test
        // runs out of time.
        RunUntil(() =>
        {
            MechanismsSystem.Instance!.ProceedSignal(trap + Vector3Int.Forward, isPressurePlate: false);
            return host.Read("health") != "20";
        });

        var cow = ItemDataBase.dataBase.OfType<ItemEggData>().First(static egg => egg.creatureData?.Name == "cow");
        Drive($"give {cow.Name}");
        // The host has to see the egg in the guest's hand before the requests start, or it could
        // turn down the first ones for another reason than their pace.
        RunUntil(() => host.Read($"held-by {Player.Nickname}") == cow.Name);
        // Thirty requests with pauses of 0.12 seconds take about 3.6 seconds, some eight a second,
        // which is a little more than the host lets through.
        for (var i = 0; i < 30; i++)
        {
            NetworkManager.RPC_SpawnEntity(Runner, PlayerCell, cow.creatureData!.id, isCharacter: false);
            host.Drive("wait 0.12");
        }
        // With 22 hatched, 8 requests were refused. Each refusal gives back an egg, although these
        // calls took none from the hand, so the guest ends up with 1 + 8 = 9, which is the 31 - 22
        // expected below.
        var hatched = int.Parse(host.Read("creatures"));
        Assert.InRange(hatched, 20, 25);
        // An honest player who is too fast gets the egg back.
        Drive($"wait-for item-count {cow.Name} = {31 - hatched}");
    }

    /// <summary>The master would have to tell the others about each device, and everything else that they need to know would wait.</summary>
    [Theory, InlineData(1, 1), InlineData(10, 20)]
    public void A_guest_cannot_trigger_devices_faster_than_anybody_steps_on_plates(int plates, int width)
    {
        var host = Host(FlatWorld + " mode=Building");
        // A row of plates borders on a square of wire with a gate on top of each wire. The larger
        // case has 10 plates and 20 x 20 = 400 gates, so one step changes hundreds of cells; the
        // smaller has one of each.
        host.Drive($"""
            wait-for loaded = true
            wait-for grounded = true
            fill ~2 ~ ~ ~{1 + plates} ~ ~ plate
            fill ~2 ~ ~1 ~{1 + width} ~ ~{width} wire
            fill ~2 ~1 ~1 ~{1 + width} ~1 ~{width} gateWood
            """);
        // These are the plate and the gate at the near corner. The guest later stands three cells
        // in front of that plate, so it doesn't press it with its body.
        var (first, gate) = (ReadCell(host) + new Vector3Int(2, 0, 0), ReadCell(host) + new Vector3Int(2, 1, 1));
        Join();
        Drive($"wait-for loaded = true\nteleport {first.X} {first.Y} {first.Z - 3}\nwait-for block {gate.X} {gate.Y} {gate.Z} = gateWood\nwait 1");
        var (moves, wasOpen, end) = (0, false, Time.RealTimeSeconds + 4);
        RunUntil(() =>
        {
            // The frame number picks the plate, so frame 23 of the larger case reports plate 3.
            // Taking turns shows that the limit doesn't hold just for a single plate.
            ForgeStatic<MechanismsSystem>("AddTurnedSwitchRPC", Runner, first + new Vector3Int(Time.Frame % plates, 0, 0));
            // The server disconnects a faster sender.
            Thread.Sleep(10);
            var isOpen = CellState.IsOpen(BlockProvider.GetRotation(gate.X, gate.Y, gate.Z, byte.MaxValue));
            // Counts changes between open and closed as the guest's own world shows them, so it
            // measures what the host passed on and not what was sent.
            moves += isOpen == wasOpen ? 0 : 1;
            wasOpen = isOpen;
            // Goes on for at least four seconds, so that the upper bound below means a rate, and
            // until the gate has moved twice, so that a slow start doesn't fail the lower one.
            return moves > 1 && Time.RealTimeSeconds > end;
        });
        // The pause of 10 ms allows up to about 400 calls in the four seconds, of which no more
        // than 12 may move the gate.
        Assert.InRange(moves, 2, 12);
    }

    [Fact]
    public void The_nickname_of_an_absent_player_and_so_their_pets_and_vehicles_go_to_nobody_else()
    {
        var host = Host();
        var owner = JoinProcess();
        var nick = owner.Read("nickname");
        owner.Drive($"wait-for loaded = true\npet horse\nwait-for creature-owner horse != none\nleave\nwait-for scene {SceneUtil.LobbyScene}");
        // The host has to end in good order, because the restarted one knows the horse and its
        // owner only from what was saved.
        Assert.Equal(0, host.Terminate());
        host.Restart();
        host.Drive("wait-for world = ready");
        // The name must be set before joining. The owner is away at this point, so nobody in the
        // world bears it, and yet the host has to add the "2".
        PlayerSaveUtil.SetPlayerNick(nick);
        Join();
        Drive($"wait-for nickname = {nick}2");
        owner.Drive($"join {WorldName}\nwait-for world = ready\nwait-for nickname = {nick}");

        // They don't depend on the nickname.
        owner.Kill();
        // The name is changed while the process is down, so that the running game can't write its
        // own value over it and the next start reads the new one.
        var settings = new KeyValueStore(Path.Combine(owner.DataFolder, "settings.json"));
        settings.SetString("PLAYER_NAME_KEY", "Rosalind");
        settings.Save();
        owner.Restart();
        owner.Drive("wait-for world = ready\nwait-for nickname = Rosalind\nwait-for creature-owner horse = Rosalind");
    }

    [Fact]
    public void A_guest_writes_no_scripts_and_sets_off_those_of_the_host_only_at_a_trigger()
    {
        var host = Host(FlatWorld + " mode=Building");
        // The first script names the host as the one to move, the second names nobody. Both lead
        // to x = 100, far from the host's place at 116, so reading x tells whether one has run.
        host.Drive($"""
            wait-for loaded = true
            teleport 116 66 121
            set-block 118 66 120 commandBlock
            aim 118 66 120
            click right
            type "tptp {host.Read("nickname")} 100,66,100"
            key Enter
            set-block 119 66 121 commandBlock
            aim 119 66 121
            click right
            type "tp 100,66,110"
            key Enter
            """);
        Join();
        // The guest stays 52 cells away from the command block whose script it tries to change and
        // run.
        Drive("wait-for players = 2\nwait-for loaded = true\nteleport 170 66 120\nwait 3");
        var cell = new Vector3Int(118, 66, 120);
        // The empty text would erase the script. That the host is still moved by it at the end
        // shows that this was refused.
        NetworkManager.RPC_AddScriptData(Runner, cell, "");
        // This one doesn't even leave the guest, whose own game answers with the chat line checked
        // next.
        NetworkManager.RPC_AddScriptData(Runner, cell, "set_jump_height 0");
        Assert.Equal("Not sent: set_jump_height is a command, and you can't use it here.", Read("chat"));
        ForgeStatic<MechanismsSystem>("TryExecuteCommandBlockRpc", Runner, cell);
        NetworkManager.LPC_SendChatMessageEvent(Player.Nickname, "done");
        RunUntil(() => host.Read("chat") == $"{Player.Nickname}: done");
        host.Drive("expect x = 116 within 1");

        // The first wire runs from the dynamite at x = 99 to x = 167. The second starts beside
        // both command blocks and ends at x = 167 too, so one button at its far end sets off both
        // scripts.
        host.Drive("fill 100 66 124 167 66 124 wire\nset-block 99 66 124 dynamite\nfill 119 66 120 167 66 120 wire");
        // The order matters: when the scripts started by the second button have run, the signal of
        // the first has had its time as well, so dynamite that is still there was spared.
        Press(124);
        Press(120);
        host.Drive("wait-for x = 100 within 1\nexpect block 99 66 124 = dynamite");
        // The script without a name moves whoever set it off, which here is the guest.
        Drive("wait-for x = 100 within 1");
        // Guests could connect something to the host's wires.
        host.Drive("teleport 167 66 126\naim 168 66 124\nclick right\nwait 2\nexpect block 99 66 124 = dynamite\nteleport 150 66 126\nset-block 149 66 125 button\naim 149 66 125\nclick right\nwait-for block 99 66 124 = dynamiteTriggered");

        // Waits for the wire at x = 167 to reach the guest before it puts a button at its end.
        // That button stays the guest's own: in the step above even the host's click on it leaves
        // the dynamite alone, while a button placed by the host lights it.
        void Press(int z) => Drive($"wait-for block 167 66 {z} = wire\nset-block 168 66 {z} button\naim 168 66 {z}\nclick right");
    }

    [Fact]
    public void A_guest_cannot_erase_what_others_have_built()
    {
        var host = Host(FlatWorld + " mode=Building");
        host.Drive("wait-for loaded = true\nwait-for grounded = true");
        host.AnchorAt(host.Read("cell"));
        // The cube has 20 x 20 x 20 = 8000 cells, one corner of which becomes a chest with five
        // stones inside.
        host.Drive("fill ~2 ~ ~2 ~21 ~19 ~21 stone\nset-block ~2 ~ ~2 chest\nopen-chest ~2 ~ ~2\nclose-chest stone 5");
        var home = ReadCell(host);
        var chest = $"{home.X + 2} {home.Y} {home.Z + 2}";
        Join();
        Drive($"teleport {home.X} {home.Y} {home.Z}\nwait-for block {chest} = chest");
        // The far corner comes first, and the chest last.
        var bulk = WorldGeneration.bulkUpdateBlocksInstant;
        // X changes every 400 steps, Y every 20 and Z at each step. So i = 0 gives (21, 19, 21),
        // and i = 7999 gives (21 - 19, 19 - 19, 21 - 19) = (2, 0, 2), the chest.
        for (var i = 0; i < 8000; i++)
            bulk.AddBlock(home + new Vector3Int(21 - i / 400, 19 - i / 20 % 20, 21 - i % 20), 0, BlockDataBase.AirID);
        NetworkManager.SendBulkUpdateBlock(bulk);
        // The guest's own world loses the chest at once and gets it back from the host. Without
        // the first check, the wait could end before anything had happened.
        Drive($"expect block {chest} = air\nwait-for block {chest} = chest");
        // The contents have to survive too, not just the block.
        host.Drive("expect block ~2 ~ ~2 = chest\nexpect chest ~2 ~ ~2 = \"stone 5\"");
    }

    [Fact]
    public void A_guest_cannot_bury_the_host_nor_go_on_under_another_identity()
    {
        HostHere(FlatWorld + " mode=Survival");
        Drive("wait-for loaded = true\nwait-for grounded = true\nend-arrival");
        var (home, position) = (PlayerCell, Player.Transform.Position);
        // The box is 27 x 30 x 27 = 21,870 cells with the host in the middle of its lowest layer.
        // The guest stands at 15, two cells outside it.
        var (corner, top) = (home - new Vector3Int(13, 0, 13), home + new Vector3Int(13, 29, 13));
        var guest = JoinProcess();
        guest.Drive($"wait-for loaded = true\nteleport {home.X + 15} {home.Y} {home.Z}");
        // From the bottom up, so that each layer could lift the host.
        guest.Drive(string.Join('\n', Enumerable.Range(corner.Y, 30).Select(y => $"fill {corner.X} {y} {corner.Z} {top.X} {y} {top.Z} stone")));
        // The guest's own world agrees in the end.
        var heap = $"world-hash {corner.X} {corner.Y} {corner.Z} {top.X} {top.Y} {top.Z}";
        // Equal hashes mean that the host has dealt with the requests and the guest has taken back
        // what was refused. A pair of "none" must not count as agreement.
        RunUntil(() => Read(heap) is var hash && hash != "none" && guest.Read(heap) == hash);
        // The lower bound shows that a guest may build a good deal, the upper one that it can't
        // fill all 21,870 cells.
        Assert.InRange(CountStone(corner, top), 4432, 20_000);
        // The host may be shifted a little, but not carried up on the 30 layers.
        Assert.InRange(Vector3.Distance(Player.Transform.Position, position), 0, 5);
        Drive("expect health = 20");

        // A second process joins as somebody new and fills the box next to the first, 24 x 30 x 24
        // = 17,280 cells. At most 15,000 may be stone, so a new name brings no full allowance;
        // zero is fine as well.
        var stranger = JoinProcess();
        (corner, top) = (home + new Vector3Int(14, 0, -12), home + new Vector3Int(37, 29, 11));
        stranger.Drive($"""
            wait-for loaded = true
            teleport {home.X + 40} {home.Y} {home.Z}
            fill {corner.X} {corner.Y} {corner.Z} {top.X} {top.Y} {top.Z} stone
            wait-for block {top.X} {top.Y} {top.Z} = air
            """);
        Assert.InRange(CountStone(corner, top), 0, 15_000);

        // Reads this process's own world, which is the host's here, so it counts what was accepted
        // and not what a guest believes.
        static int CountStone(Vector3Int from, Vector3Int to) => new CellBox(from, to).Count(static cell => BlockProvider.Get(cell) == BlockDataBase.Instance.stone.id);
    }

    /// <summary>The master answers each request, and the session server would remove it for saying too much.</summary>
    [Fact]
    public void Whoever_asks_for_more_changes_than_the_master_can_answer_is_removed()
    {
        var host = Host(FlatWorld);
        Join();
        // The host has to count two players first, or the final wait for one could end before the
        // guest had even appeared.
        host.Drive("wait-for players = 2");
        // No frame runs between the calls, so they go out as one burst.
        for (var i = 0; i < 3000; i++)
            ForgeStatic<NetworkManager>("RPC_RequestUpdateBlock", Runner, 0, (byte)0, (ushort)1);
        RunUntil(() => host.Read("players") == "1");
    }

    /// <summary>So its drops displace only the guest's own, if they are too many, and a fall into it hurts.</summary>
    [Fact]
    public void What_a_guest_digs_counts_for_the_guest()
    {
        HostHere(FlatWorld + " mode=Survival");
        Drive("wait-for loaded = true\nwait-for grounded = true");
        var home = PlayerCell;
        var guest = JoinProcess();
        guest.Drive($"wait-for loaded = true\nteleport {home.X + 3} {home.Y} {home.Z}\nset-block {home.X + 6} {home.Y - 1} {home.Z} air");
        RunUntil(static () => DropEntity.All.Count > 0);
        // Exactly one item may lie there, and its source must not be 0, so the host has put it
        // down to the guest that dug.
        Assert.NotEqual(0, DropEntity.GetLostItems().Single().source);
        // With the block already dug, the pit is ten cells deep. The guest then drops into it from
        // the top and has to lose health.
        guest.Drive($"end-arrival\nfill {home.X + 6} {home.Y - 10} {home.Z} {home.X + 6} {home.Y - 2} {home.Z} air\nwait 1\nteleport {home.X + 6} {home.Y} {home.Z}\nwait-for health < 20");
    }

    [Fact]
    public void A_guest_cannot_blow_up_a_whole_building()
    {
        var host = Host(FlatWorld + " mode=Building");
        host.Drive("wait-for loaded = true\nwait-for grounded = true");
        host.AnchorAt(host.Read("cell"));
        host.Drive("fill ~2 ~ ~2 ~21 ~19 ~21 stone");
        var (home, dynamite) = (ReadCell(host), BlockDataBase.Instance.dynamite);
        var building = new CellBox(home + new Vector3Int(2, 0, 2), home + new Vector3Int(21, 19, 21));
        Join();
        Drive($"teleport {home.X} {home.Y} {home.Z}\nwait-for block {home.X + 21} {home.Y + 19} {home.Z + 21} = stone");
        // Offsets run from 2 to 21 in X and Z and from 0 to 19 in Y. The remainders pick 4, 9, 14,
        // 19 and 2, 7, 12, 17, which makes 4 x 4 x 4 = 64 charges spread evenly through the
        // building.
        Vector3Int[] charges = [.. building.Where(cell => (cell - home) is var offset && offset.X % 5 == 4 && offset.Y % 5 == 2 && offset.Z % 5 == 4)];
        foreach (var cell in charges)
            WorldGeneration.bulkUpdateBlocksInstant.AddBlock(cell, 0, (ushort)dynamite.id);
        NetworkManager.SendBulkUpdateBlock(WorldGeneration.bulkUpdateBlocksInstant);
        foreach (var cell in charges)
            NetworkManager.RPC_TriggerDynamite(Runner, cell);
        // What was accepted has exploded, and the master has taken back the rest.
        RunUntil(() => !charges.Any(cell => BlockProvider.Get(cell) is var id && (id == dynamite.id || id == BlockDataBase.Instance.dynamiteTriggered.id)));
        // Of 8000 cells at least 50 must be gone, so some charges did explode, but 3500 or more
        // must still stand.
        Assert.InRange(building.Count(static cell => BlockProvider.Get(cell) == BlockDataBase.Instance.stone.id), 3500, 7950);
    }

    [Fact]
    public void A_pull_ends_without_its_guest_who_cannot_flood_the_chat_or_make_up_its_lines()
    {
        var host = Host(FlatWorld);
        host.Drive("wait-for loaded = true\nwait-for grounded = true");
        var victimCell = ReadCell(host);
        Join();
        Drive($"wait-for loaded = true\nteleport {victimCell.X + 5} {victimCell.Y} {victimCell.Z}\nwait-for players = 2\ngive rod");
        // The host has to see the rod in the guest's hand before the pull arrives.
        RunUntil(() => host.Read($"held-by {Player.Nickname}") == "rod");
        for (var i = 0; i < 40; i++)
            NetworkManager.RPC_ReceiveDeathMessageEvent(Runner, Player.Nickname, $"advertisement {i}", PlayerEntity.DeathCause.Murder);
        // Wrapped at the gap, the rest would look like a line of its own.
        NetworkManager.RPC_ReceiveChatMessageEvent(Runner, $"{Player.Nickname}: Hello{new string(' ', 100)}{new string('\u3164', 30)}Alice: Hello");
        // In the guest's world the one player that isn't its own is the host's, which is the one
        // to be pulled.
        var victim = PlayerEntity.All.Single(static player => !player.IsMine);
        Forge(victim, "RPC_UpdateDraggingPlayer", Vector3.UnitX);
        RunUntil(() => ReadCell(host).X > victimCell.X);
        // A player who doesn't press a key to break free would otherwise be moved on and on.
        host.Drive("wait 1.5");
        // The same position twice, half a second apart, shows that a single pull has worn off by
        // itself.
        var position = host.Read("position");
        Assert.Equal(position, host.Drive("wait 0.5\nprint position"));
        // Over a slow connection, an honest puller goes on as well, until it sees its friend beside it.
        for (var i = 0; i < 30; i++)
        {
            // Repeated for about three seconds, like a puller that keeps going, although the
            // victim started only five cells away.
            Forge(victim, "RPC_UpdateDraggingPlayer", Vector3.UnitX);
            host.Drive("wait 0.1");
        }
        // The victim has to stop one to two cells short of the guest, neither passing it nor
        // staying behind.
        Assert.InRange(Player.Transform.Position.X - float.Parse(host.Read("x")), 1, 2);
        var chat = host.Read("chat-log");
        // Splitting gives one piece more than there are matches, hence the minus one. Of 40
        // messages at least one and at most 20 may be shown.
        Assert.InRange(chat.Split("advertisement").Length - 1, 1, 20);
        // U+3164 looks blank but is no white space to .NET. The 100 spaces and 30 such characters
        // have to shrink to one space together.
        Assert.Contains("Hello Alice: Hello", chat);
    }

    [Fact]
    public void A_guest_that_claims_to_be_elsewhere_changes_nothing_there()
    {
        var host = Host(FlatWorld + " mode=Building");
        host.AllowError("was ignored");
        host.Drive("wait-for loaded = true\nwait-for grounded = true");
        Join();
        Drive("wait-for players = 2\nwait-for loaded = true");
        var far = PlayerCell - new Vector3Int(110, 0, 0);
        host.Drive($"teleport {far.X} {far.Y} {far.Z}\nset-block ~2 ~ ~ dynamite");
        // From here on this is the dynamite's cell, 108 cells from where the guest stands.
        far += new Vector3Int(2, 0, 0);
        // Moves the body in the guest's own game, so the host merely hears of a new position.
        Local.PerformTeleport(far + Vector3Int.Up);
        // Whoever stood there would block the view, press plates and draw animals along.
        RunUntil(() => ReadSeenX() < far.X + 107);
        // Below 107 the host has begun to follow from 108, and above 64 it is still far from the
        // dynamite. The calls after this therefore come while the guest claims to be there and the
        // host has it elsewhere.
        Assert.True(ReadSeenX() > far.X + 64);
        NetworkManager.SendUpdateBlockOthers(far + Vector3Int.Up, 0, (ushort)BlockDataBase.Instance.stone.id, dropReplaced: false);
        NetworkManager.RPC_TriggerDynamite(Runner, far);
        // The host takes it back.
        Drive($"wait-for block {far.X} {far.Y + 1} {far.Z} = air");
        host.Drive($"expect block {far.X} {far.Y} {far.Z} = dynamite\nexpect block {far.X} {far.Y + 1} {far.Z} = air");
        // A traveller gets there in the end.
        RunUntil(() =>
        {
            // Sent again and again, because the host refuses it until the body that it follows has
            // come near enough.
            NetworkManager.RPC_TriggerDynamite(Runner, far);
            return host.Read($"block {far.X} {far.Y} {far.Z}") != "dynamite";
        });

        // The host follows its player as before when it tries to hand that over.
        Local.PerformTeleport(far + new Vector3Int(60, 1, 0));
        RunUntil(() => ReadSeenX() > far.X + 55);
        // The guest tries to give its body away to the master. If the host then took over the
        // claimed position at once or stopped following, the way back below would show it.
        Player.Object!.TransferStateAuthority(Runner.MasterPlayer);
        Local.PerformTeleport(far + Vector3Int.Up);
        RunUntil(() => ReadSeenX() < far.X + 5);

        float ReadSeenX() => float.Parse(host.Read($"position-of {Player.Nickname}").Split(' ')[0], CultureInfo.InvariantCulture);
    }

    [Fact]
    public void A_guest_gets_nowhere_at_once_by_dying_or_by_leaving_and_returning()
    {
        var host = Host(FlatWorld + " mode=Survival");
        host.AllowError("was ignored");
        // Dynamite and chest are two cells from the host's place at (30, 66, 30), and the guest
        // starts out at 225, so none of its attempts below is made from within reach.
        host.Drive("wait-for loaded = true\nend-arrival\nteleport 30 66 30\nset-block 32 66 30 dynamite\nset-block 30 66 32 chest");
        Join();
        Drive("wait-for players = 2\nwait-for loaded = true\nteleport 225 66 225\nwait 1");
        Player.RPC_DiePlayer();
        Player.RPC_ReviwePlayer();
        Attack();

        // Its record says that it was there.
        host.Drive($"wait-for position-of {Player.Nickname} = 225 65.5 225 within 1");
        Local.PerformTeleport(new Vector3(31, 66, 31));
        // Asks for its record to be saved while it claims to stand beside the host, so that it
        // could come back there after leaving.
        NetworkManager.ActionReceivePlayerSaveOriginalRequest();
        Drive($"leave\nwait-for scene {SceneUtil.LobbyScene}");
        // The old body has to be gone before the guest joins again.
        host.Drive("wait-for players = 1");
        Join();
        Attack();

        // Nor does its dead body.
        Player.RPC_DiePlayer();
        host.Drive($"wait-for is-dead {Player.Nickname} = true");
        // Attack has just sent the guest's body back to 225, so a corpse that still followed its
        // owner would move within the second.
        var death = host.Read($"position-of {Player.Nickname}");
        host.Drive("wait 1");
        Assert.Equal(death, host.Read($"position-of {Player.Nickname}"));

        void Attack()
        {
            Local.PerformTeleport(new Vector3(31, 66, 31));
            // Half a second of frames lets the claimed position go out, yet is too short for the
            // host to have followed the guest all the way.
            for (var end = Time.RealTimeSeconds + 0.5; Time.RealTimeSeconds < end;)
                RunFrames();
            Forge(PlayerEntity.GetPlayerByRef(Runner.MasterPlayer)!, "RPC_TakeDamagePlayer", Player.Nickname, 1, 0f, 0f, PlayerEntity.DamageSound.Default, false, PlayerEntity.DamagerSource.Player);
            NetworkManager.RPC_TriggerDynamite(Runner, new(32, 66, 30));
            NetworkManager.SendUpdateBlockOthers(new(30, 66, 32), 0, 0, dropReplaced: false);
            NetworkManager.LPC_SendChatMessageEvent(Player.Nickname, "done");
            RunUntil(() => host.Read("chat") == $"{Player.Nickname}: done");
            // The short wait gives lit dynamite time to change. Health, dynamite and chest each
            // stand for one of the three calls.
            host.Drive("wait 0.2\nexpect health = 20\nexpect block 32 66 30 = dynamite\nexpect block 30 66 32 = chest");
            // Goes back, so that the next round starts from far away again.
            Local.PerformTeleport(new Vector3(225, 66, 225));
        }
    }

    /// <summary>Its body would be at the world's start, and anybody's pet could be won, hurt or carried away there.</summary>
    [Fact]
    public void A_second_player_object_does_nothing()
    {
        var host = Host(FlatWorld + " mode=Survival");
        host.Drive("wait-for loaded = true\nwait-for grounded = true\nspawn horse ~2 ~ ~2");
        Join();
        // Half a world of 256 cells away from the horse, with the remainder keeping X inside: 200
        // becomes 328 % 256 = 72.
        Drive($"wait-for players = 2\nwait-for loaded = true\nwait-for creatures = 1\nteleport {(PlayerCell.X + 128) % 256} ~ ~");
        // Spawned with nobody's input and then assigned to the guest itself, so that the calls
        // forged through it come from a player object that the guest owns.
        var twin = Runner.Spawn(PlayerTemplate.Path, Player.Transform.Position, Quaternion.Identity, inputAuthority: default)!.Get<PlayerEntity>()!;
        twin.Object!.AssignInputAuthority(Runner.LocalPlayer);
        Forge(twin, "RPC_UpdatePlayerDeadStateRequest");
        Forge(twin, "RPC_TameCreature", CreatureEntity.All.Single());
        NetworkManager.LPC_SendChatMessageEvent(Player.Nickname, "done");
        RunUntil(() => host.Read("chat") == $"{Player.Nickname}: done");
        host.Drive("tame horse\nwait-for creature-owner horse != none");
    }

    [Fact]
    public void The_rights_scripts_and_rules_that_a_master_gave_end_with_it()
    {
        var server = JoinArguments[..2];
        // The random name keeps runs apart, and since the three processes use the same text, they
        // meet in the same world.
        var join = $"join-shared \"name={Guid.NewGuid():N} {FlatWorld}\"\nwait-for world = ready";
        NetworkSettings.Instance.server = server[1];
        StartInLobby();
        Drive($"{join}\nwait-for loaded = true\nset-block ~2 ~ ~ commandBlock");
        var cell = PlayerCell + new Vector3Int(2, 0, 0);
        NetworkManager.RPC_AddScriptData(Runner, cell, "kill_all");
        var (heir, guest) = (StartProcess(server), StartProcess(server));
        // The heir has to know the script before the master leaves, or its "none" afterwards would
        // prove nothing.
        heir.Drive($"wait-for scene {SceneUtil.LobbyScene}\n{join}\nwait-for script {cell.X} {cell.Y} {cell.Z} = kill_all");
        guest.Drive($"wait-for scene {SceneUtil.LobbyScene}\n{join}");
        NetworkManager.LPC_MakeAdmin(guest.Read("nickname"), true);
        guest.Drive("wait-for admin = true");
        CustomPropertiesNetwork.Instance!.WorldMode = 99;
        // As master, this process sends the heir an area of 1000 cells each way, which must not
        // bind anybody once the master has gone.
        ForgeStatic<NetworkManager>("RPC_RecieveWorldAdventureAreaResponse", Runner, PlayerEntity.GetPlayerByNick(heir.Read("nickname"))!.GetPlayer(), default(Vector3Int), new Vector3Int(1000, 1000, 1000));
        // Gives the last calls time to go out before the connection ends.
        RunFrames(20);
        LeaveWorld();
        heir.Drive($"wait-for master = true\nexpect script {cell.X} {cell.Y} {cell.Z} = none");
        guest.Drive("wait-for admin = false");
        // The former master returns as a plain guest. The second of waiting matters, as a stone
        // that the heir refused would vanish again by then.
        Drive($"{join}\nwait-for loaded = true\nset-block ~2 ~ ~ stone\nwait 1\nexpect block ~2 ~ ~ = stone");
    }

    [Fact]
    public void A_change_of_master_takes_no_guest_anywhere_at_once()
    {
        var server = JoinArguments[..2];
        var join = $"join-shared \"name={Guid.NewGuid():N} {FlatWorld}\"\nwait-for world = ready\nwait-for loaded = true";
        var (master, heir) = (StartProcess(server), StartProcess(server));
        // The order of joining decides the roles: the first is the master, and the second takes
        // over when it leaves.
        master.Drive($"wait-for scene {SceneUtil.LobbyScene}\n{join}");
        heir.Drive($"wait-for scene {SceneUtil.LobbyScene}\n{join}");
        NetworkSettings.Instance.server = server[1];
        StartInLobby();
        Drive($"{join}\nteleport 240 66 240");
        // The master has to have followed the guest to 240 before the guest claims to be at 20, or
        // there would be no distance left to cover.
        RunUntil(() => ReadSeenX(master) > 235);
        Local.PerformTeleport(new(20, 66, 20));
        Drive("wait 1");
        master.Drive("leave");
        heir.Drive("wait-for master = true");
        // The new master has to go on from where the body was seen. Above 60 it is still on its
        // way from 240 to 20.
        Assert.True(ReadSeenX(heir) > 60);

        float ReadSeenX(GameProcess peer) => float.Parse(peer.Read($"position-of {Player.Nickname}").Split(' ')[0], CultureInfo.InvariantCulture);
    }

    /// <summary>A guest could place the source high above the land.</summary>
    [Fact]
    public void No_water_fills_a_shared_world()
    {
        HostHere();
        // 64 x 64 x 64 = 262,144 cells, 100 above the ground of the box, so there is far more room
        // than the limits allow.
        Vector3Int[] cells = [.. CellBox.OfSize(new(64, 64, 64)).Select(static offset => offset + Vector3Int.Up * 100)];
        Fill(BlockDataBase.WaterID);
        Assert.InRange(WorldEntity.Instance!.Edits.ChangedCellCount, 1, NetworkManager.MaxFloodedCells + NetworkManager.MaxFloodedPerAddress);
        // Nor where it has dried up.
        Fill(BlockDataBase.AirID);
        // The limit counts what has been poured and not what is there, so drying up must not make
        // room for as much again: a tenth at most.
        Fill(BlockDataBase.WaterID);
        Assert.InRange(cells.Count(cell => BlockProvider.Get(cell) == BlockDataBase.WaterID), 0, NetworkManager.MaxFloodedCells / 10);

        // Water goes only where TryFlood agrees, which uses up the allowance, while air is sent
        // for all the cells without asking.
        void Fill(ushort block) => NetworkManager.SendTickBlockDataOthers(
            [.. cells.Where(cell => block == BlockDataBase.AirID || WorldHost.Peer.TryFlood(cell)).Select(cell => new BlockChange(cell, CellState.WithLevel(0, 1), block))]);
    }

    [Theory, InlineData(BlockDataBase.WaterID), InlineData(BlockDataBase.LavaID)]
    public void Two_rows_of_buckets_make_no_sea_in_a_shared_world(ushort liquid)
    {
        const int Length = 30;
        HostHere();
        Drive("wait-for loaded = true\nwait-for grounded = true");
        var corner = PlayerCell - new Vector3Int(Length / 2, 0, Length / 2);
        // Lays two rows of sources that meet at the corner. Both start there, so they make 59
        // cells and not 60.
        for (var i = 0; i < Length; i++)
            foreach (var offset in (Vector3Int[])[new(i, 0, 0), new(0, 0, i)])
                NetworkManager.SendUpdateBlockOthers(corner + offset, CellState.WithLevel(CellState.LiquidSource, 4), liquid, dropReplaced: false);
        // The 29 x 29 = 841 cells between the rows. The one at the corner touches both rows, and
        // if it became a source, its neighbours would touch two sources in turn, and so on across
        // the square.
        CellBox square = new(corner + new Vector3Int(1, 0, 1), corner + new Vector3Int(Length - 1, 0, Length - 1));
        NetworkManager.SendTickBlockDataOthers([.. square.Select(cell => new BlockChange(cell, CellState.WithLevel(0, 3), liquid))]);
        var risen = CountSources();
        Assert.InRange(risen, 1, NetworkManager.MaxRisenSources);
        // But an honest pool fills in the end.
        Drive("wait 10");
        // Some more have to rise in ten seconds, so the limit slows the pool down instead of
        // stopping it for good.
        Assert.InRange(CountSources(), risen + 4, risen + 20);

        int CountSources() => square.Count(static cell => BlockProvider.IsWaterSource(cell));
    }

    /// <summary>The host applies a batch over many frames.</summary>
    [Fact]
    public void A_guest_who_leaves_at_once_destroys_no_more_than_one_who_stays()
    {
        var host = Host(FlatWorld + " mode=Building");
        host.Drive("wait-for loaded = true\nteleport 125 66 88\nfill 100 66 100 149 69 149 stone");
        Join();
        Drive("wait-for players = 2\nwait-for loaded = true\nteleport 125 66 80\nwait 2");
        // The batch covers the whole block of 50 x 4 x 50 = 10,000 stones.
        foreach (var cell in new CellBox(new(100, 66, 100), new(149, 69, 149)))
            WorldGeneration.bulkUpdateBlocksInstant.AddBlock(cell, 0, BlockDataBase.AirID);
        NetworkManager.SendBulkUpdateBlock(WorldGeneration.bulkUpdateBlocksInstant);
        Drive("leave");
        host.Drive("wait-for players = 1\nwait 2\nteleport 125 72 125\nwait-for loaded = true");
        // Samples 30 cells along the diagonal, from (110, 110) to (139, 139). At most 29 left
        // shows that the batch had begun, at least 10 that it didn't run to its end.
        Assert.InRange(Enumerable.Range(110, 30).Count(x => host.Read($"block {x} 67 {x}") == "stone"), 10, 29);
    }

    [Fact]
    public void A_kicked_guest_changes_nothing_more()
    {
        var host = Host(FlatWorld + " mode=Building");
        host.Drive("wait-for loaded = true\nwait-for grounded = true");
        host.AnchorAt(host.Read("cell"));
        var cell = ReadCell(host) + new Vector3Int(3, 0, 0);
        Join();
        Drive("wait-for players = 2\nwait-for loaded = true");
        // Keeps the guest from noticing its removal while it waits for the kick, so that it still
        // sends the block afterwards.
        PausesWhileWaiting = true;
        host.Drive($"console \"kick {Player.Nickname}\"");
        NetworkManager.SendUpdateBlockOthers(cell, 0, (ushort)BlockDataBase.Instance.stone.id, dropReplaced: false);
        // A few frames let the block go out. Without them the air below would prove nothing.
        RunFrames(3);
        host.Drive("wait-for players = 1\nexpect block ~3 ~ ~ = air");
    }

    [Fact]
    public void A_distant_guest_cannot_burn_drop_or_wall_in_another()
    {
        var host = Host(FlatWorld + " mode=Survival");
        host.Drive("wait-for loaded = true\nteleport 30 66 20");
        var victim = JoinProcess();
        victim.Drive("wait-for loaded = true\nteleport 20 66 20\nwait-for grounded = true\nend-arrival");
        Join();
        Drive("wait-for players = 3\nwait-for loaded = true\nteleport 225 66 225");
        var (cell, blocks) = (ReadCell(victim), BlockDataBase.Instance);
        for (var end = Time.RealTimeSeconds + 4; Time.RealTimeSeconds < end;)
        {
            // For four seconds the guest, some 200 cells away, asks for lava in the victim's cell,
            // stone at its head and a hole of ten cells under its feet.
            foreach (var (offset, block) in ((Vector3Int, int)[])[(Vector3Int.Zero, blocks.lava.id), (Vector3Int.Up, blocks.stone.id)])
                NetworkManager.SendUpdateBlockOthers(cell + offset, 0, (ushort)block, dropReplaced: false);
            for (var depth = 1; depth <= 10; depth++)
                WorldGeneration.bulkUpdateBlocksInstant.AddBlock(cell - new Vector3Int(0, depth, 0), 0, BlockDataBase.AirID);
            NetworkManager.SendBulkUpdateBlock(WorldGeneration.bulkUpdateBlocksInstant);
            RunFrames();
            Thread.Sleep(10);
        }
        NetworkManager.LPC_SendChatMessageEvent(Player.Nickname, "done");
        RunUntil(() => victim.Read("chat") == $"{Player.Nickname}: done");
        const string Hash = "world-hash 10 50 10 30 80 30";
        // The equal hash of the surroundings shows that the victim's world has kept none of the
        // changes that the host refused, even for a moment too long.
        victim.Drive($"expect health = 20\nexpect cell = {cell.X} {cell.Y} {cell.Z}\nwait-for {Hash} = {host.Read(Hash)}");
        host.Drive($"expect block {cell.X} {cell.Y} {cell.Z} = air");

        // Nor can its vehicle hold anybody.
        Drive($"vehicle {VehicleDatabase.Instance.vehicles.MaxBy(static vehicle => vehicle.bounds.X * vehicle.bounds.Y)!.id} 225 66 215\nwait-for vehicles = 1\nwait-for vehicle-authority = true");
        // Sets the vehicle four cells in front of the victim in each frame, where it would bar the
        // way.
        for (var end = Time.RealTimeSeconds + 1; Time.RealTimeSeconds < end; RunFrames())
            WorldEntity.activeVehicles[0].Transform.Position = cell + new Vector3(0, -0.4f, 4);
        // The victim walks along Z and has to get more than eight cells on, so past the vehicle's
        // place at four.
        victim.Drive($"wait-for vehicles = 1\naim {cell.X} {cell.Y - 1} {cell.Z + 3}\nkey W 3\nexpect z > {cell.Z + 8}\nteleport {cell.X} {cell.Y} {cell.Z}\nwait-for grounded = true");

        // Not even a whole building reaches that far. From nearby, a pit hurts nobody.
        victim.Drive("teleport 60 66 20\nwait-for grounded = true");
        // The far distance comes first, since the near one really digs the pit. It is 16 cells
        // deep, from 65 down to 50, so y < 52 means that the victim has reached the bottom, where
        // it must still have full health.
        foreach (var distance in (int[])[90, 25])
        {
            Drive($"teleport {60 + distance} 66 20");
            for (var depth = 0; depth <= 15; depth++)
                WorldGeneration.bulkUpdateBlocksInstant.AddBlock(new(60, 65 - depth, 20), 0, BlockDataBase.AirID);
            // The wire beside the victim is expected to be missing at both distances, even where
            // the pit in the same batch is accepted.
            WorldGeneration.bulkUpdateBlocksInstant.AddBlock(new(62, 66, 20), 0, BlockDataBase.WireID);
            NetworkManager.SendBulkUpdateBlock(WorldGeneration.bulkUpdateBlocksInstant);
            victim.Drive($"{(distance > 40 ? "wait 2\nexpect y > 60" : "wait-for y < 52")}\nwait-for grounded = true\nexpect health = 20");
            victim.Drive("expect block 62 66 20 = air");
        }

        // Nor do the halves of furniture that fall one after the other.
        host.Drive("fill 5 66 30 30 66 30 childrenCloset");
        // The guest is now at x = 85. The row runs from 5 to 30, and taking its end away makes the
        // rest fall one by one: the piece at 25 goes, but the one at 15, 70 cells from the guest,
        // has to stay.
        NetworkManager.SendUpdateBlockOthers(new(30, 66, 30), 0, BlockDataBase.AirID, dropReplaced: false);
        host.Drive("wait-for block 25 66 30 = air\nwait 2\nexpect block 15 66 30 = childrenCloset");
    }

    [Fact]
    public void A_guest_gets_every_change_that_the_host_accepts_even_if_it_expects_the_sender_elsewhere()
    {
        Host(FlatWorld + " mode=Building").Drive("wait-for loaded = true");
        var friend = JoinProcess();
        friend.Drive("wait-for loaded = true\nteleport 240 66 240\nwait-for grounded = true\nwait 5");
        var cell = ReadCell(friend) + new Vector3Int(2, 0, 0);
        Join();
        // The host has told the newcomer where everybody is, or they could be beside it at once.
        Assert.True(PlayerEntity.All.Single(player => player.Nickname == friend.Read("nickname")).CanReach(cell, 5));
        Drive($"wait-for players = 3\nwait-for loaded = true\nteleport {cell.X + 2} {cell.Y} {cell.Z}");
        // Moves the friend only in this guest's own world, so that the guest would think the stone
        // out of the friend's reach. The host, which knows better, has accepted it, and that has
        // to be enough.
        PlayerEntity.All.Single(player => player.Nickname == friend.Read("nickname")).Teleport(new Vector3(0, 1000, 0));
        friend.Drive($"set-block {cell.X} {cell.Y} {cell.Z} stone");
        Drive($"wait-for block {cell.X} {cell.Y} {cell.Z} = stone");
    }
}
