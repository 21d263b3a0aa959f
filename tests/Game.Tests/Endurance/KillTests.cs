using Xunit.Abstractions;

namespace Tamberlyn.Game.Tests.Endurance;

/// <summary>A guest buys crates and moves a stack between a chest and the quickbar, while the host or the guest is killed at a random moment.</summary>
public class KillTests(ITestOutputHelper output) : MultiplayerTest
{
    const int CratePrice = 90, PlanksPerCrate = 12, StackCount = 60;

    readonly Random random = new(RandomPlayOptions.Seed);
    GameProcess host = null!;
    GameProcess guest = null!;
    string chest = "";

    [Fact]
    public void Nothing_that_was_paid_for_is_lost_and_no_stack_is_lost_or_doubled()
    {
        host = Host($"{RealGameTest.FlatWorld} mode=Survival");
        guest = Join();
        guest.Drive("wait-for loaded = true\nteleport ~ ~ ~");
        chest = guest.Read("cell");
        guest.Drive($"teleport ~1 ~ ~\nset-block {chest} chest\nbalance gold 20000\ngive glassBlue {StackCount}");
        host.Drive($"wait-for block {chest} = chest\nwait-for guest-item-count glassBlue = {StackCount}\nsave");

        var (worth, kills, hostKills, doubled) = (ReadWorth(), RandomPlayOptions.Kills ?? 2, 0, 0);
        for (var kill = 1; kill <= kills; kill++)
        {
            var isHost = RandomPlayOptions.Kills is null ? kill == 1 : random.Next(2) == 0;
            var actions = ChooseActions();
            KillDuring(isHost ? host : guest, actions);
            Return(isHost);
            hostKills += isHost ? 1 : 0;

            var where = $"RANDOM_PLAY_SEED={RandomPlayOptions.Seed}, kill {kill} of the {(isHost ? "host" : "guest")} during:\n{actions}";
            var (before, stack) = (worth, CountStack());
            worth = ReadWorth();
            Assert.True(worth >= before, $"{before - worth} gold were lost; {where}");
            Assert.True(stack == StackCount, $"There are {stack} of {StackCount} blocks; {where}");
            // A guest who crashes before the host's confirmation arrives can't know that the goods are safe.
            if (worth > before)
                doubled++;
        }
        output.WriteLine($"{hostKills} kills of the host and {kills - hostKills} of the guest; {doubled} purchases were refunded although their goods had been saved");
    }

    /// <summary>What the guest has paid and still has, in gold.</summary>
    int ReadWorth() => int.Parse(guest.Read("gold")) + int.Parse(guest.Read("item-count plankOak")) / PlanksPerCrate * CratePrice;

    int CountStack()
    {
        var stored = guest.Read($"chest {chest}").Split(' ');
        return int.Parse(guest.Read("item-count glassBlue")) + (stored is ["glassBlue", var count] ? int.Parse(count) : 0);
    }

    /// <summary>The stack is in the quickbar again before a purchase, which could take its slot.</summary>
    string ChooseActions()
    {
        var (isInChest, isBuying) = (guest.Read("item-count glassBlue") == "0", random.Next(3) > 0);
        var lines = new List<string>();
        for (var moves = random.Next(4); moves > 0 || isBuying && isInChest; moves--, isInChest = !isInChest)
            lines.Add(isInChest ? "click object ChestSlot1\nclick object BarSlot1" : "click object BarSlot1\nclick object ChestSlot1");
        lines.Add("key Escape");
        if (isBuying)
            lines.Add("key L\nwait 0.2\nclick object settler_crate\nclick \"Yes\"\nclick \"OK\"");
        return string.Join('\n', lines);
    }

    void KillDuring(GameProcess victim, string actions)
    {
        guest.Drive($"open-chest {chest}\nwait-for chest-open = true");
        var delay = random.Next(1500);
        var kill = Task.Factory.StartNew(() =>
        {
            Thread.Sleep(delay);
            victim.Kill();
        }, TaskCreationOptions.LongRunning);
        try
        {
            guest.Drive(actions);
        }
        catch (DriveException) when (victim == guest)
        {
            // Killed in the middle.
        }
        kill.Wait();
    }

    void Return(bool isHost)
    {
        if (isHost)
        {
            // The server notices the crash sooner if the host returns.
            host.Restart();
            guest.Drive($"wait-for scene {SceneUtil.LobbyScene}");
            host.Drive("wait-for world = ready");
            guest.Drive($"join {WorldName}");
        }
        else
            guest.Restart();
        guest.Drive("wait-for loaded = true");
    }
}
