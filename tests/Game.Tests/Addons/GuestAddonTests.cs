/*
 * Checks that a guest gets the content of the host's packs when it joins and loses it in a world
 * of its own. The host enables three packs, ends with exit code 0 and is restarted before the
 * guest joins, so the packs must outlast its restart.
 */
namespace Tamberlyn.Game.Tests.Addons;

public sealed class GuestAddonTests : GuestTest
{
    [Fact]
    public void A_guest_can_use_the_hosts_packs_until_it_leaves()
    {
        var host = Host($"{FlatWorld} mode=Survival");
        host.Drive("enable-pack vehicle_addon\nenable-pack weapon_addon\nenable-pack building_addon");
        Assert.Equal(0, host.Terminate());
        host.Restart();
        host.Drive("wait-for world = ready");

        Join();
        Drive("wait-for object TransportButton");
        Assert.True(HasRevolver() && HasPagoda());
        LeaveWorld();
        EnterWorld();
        Drive("expect no object TransportButton");
        // Both must be gone, as one leftover makes the condition true.
        Assert.False(HasRevolver() || HasPagoda());

        static bool HasRevolver() => CraftDataBase.WorkbenchToolsWeaponsArmorsCraftDB.Any(static recipe => recipe.outputItem!.Name == "Revolver");

        static bool HasPagoda() => GameDataBase.Instance.GetBuildingsListIncludeActiveAddons().Exists(static building => building.id == "pagoda");
    }
}
