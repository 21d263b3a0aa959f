namespace Tamberlyn.Game.Tests.Monetization;

public class GuestPurchaseTests : MultiplayerTest
{
    const int CratePrice = 2320;

    [Fact]
    public void A_guest_has_either_the_goods_or_the_gold_whoever_crashes_or_leaves()
    {
        var host = Host($"{RealGameTest.FlatWorld} mode=Survival");
        var guest = Join();
        guest.Drive($"wait-for loaded = true\nbalance gold {4 * CratePrice}");

        // The host crashes right after the guest's game has called the purchase final.
        Buy(guest);
        Assert.True(SpinWait.SpinUntil(() => new KeyValueStore(Path.Combine(guest.DataFolder, "settings.json")).GetInt(WorldPurchase.GetRefundKey(CurrencyType.Gold), 0) == 0, TimeSpan.FromMinutes(1)));
        host.Kill();
        Return(host, guest);
        Expect(guest, crates: 1, gold: 3 * CratePrice);

        // The guest leaves at once, and the host crashes then.
        Buy(guest);
        guest.Drive($"leave\nwait-for scene {SceneUtil.LobbyScene}");
        host.Kill();
        Return(host, guest);
        Expect(guest, crates: 2, gold: 2 * CratePrice);

        // The host leaves at once.
        Buy(guest);
        if (OperatingSystem.IsWindows())
            return;
        Assert.Equal(0, host.Terminate());
        Return(host, guest);
        Expect(guest, crates: 3, gold: CratePrice);

        // The host hangs and never learns of the purchase.
        host.Freeze();
        Buy(guest);
        host.Kill();
        Return(host, guest);
        Expect(guest, crates: 3, gold: CratePrice);
    }

    static void Buy(GameProcess guest) => guest.Drive("key L\nwait 0.2\nclick object miner_crate\nclick \"Yes\"\nclick \"OK\"");

    static void Return(GameProcess host, GameProcess guest)
    {
        // The server notices a crash sooner if the host returns.
        host.Restart();
        guest.Drive($"wait-for scene {SceneUtil.LobbyScene}");
        host.Drive("wait-for world = ready");
        guest.Drive($"join {WorldName}\nwait-for loaded = true");
    }

    static void Expect(GameProcess guest, int crates, int gold) => guest.Drive($"expect item-count pickIron = {crates}\nexpect gold = {gold}");
}
