/*
 * Plays one multiplayer session with two driven game processes, a host and a guest. The host
 * creates a world with a password, the guest finds it with the filter, is refused once, joins, and
 * is told when the host leaves. The two scripts run in turn, so each Drive call relies on the
 * state that the previous one waited for. The theory repeats this with a server address typed by
 * the guest.
 */
namespace Tamberlyn.Game.Tests.UI.Lobby;

public class LobbyPeerTests : MultiplayerTest
{
    [Theory]
    [InlineData(false), InlineData(true)]
    public void A_world_is_hosted_with_a_password_and_joined_from_the_list_and_ends_with_its_host(bool isJoinedByAddress)
    {
        // Other games on this network must not be mistaken for the host.
        var name = $"W{Guid.NewGuid():N}"[..12];
        var (host, guest) = (isJoinedByAddress ? StartPlayer("host") : Start("host"), Start("guest"));
        const string OpenOnlinePage = "wait-for scene LobbyScene\nclick object Play\nwait 0.2\nclick object FindWorlds";
        guest.Drive(OpenOnlinePage);
        if (isJoinedByAddress)
        {
            // The address is not typed again after the restart, so the rest of this case runs on
            // what the guest kept from its first run.
            guest.Drive($"click object ServerAddress\ntype \"{ServerAddress}\"\nkey Enter");
            Assert.Equal(0, guest.Terminate());
            guest.Restart();
            guest.Drive(OpenOnlinePage);
        }
        host.Drive($"""
            wait-for scene LobbyScene
            click object Play
            wait 0.2
            click object NewWorld
            click object WorldName
            key Control+A
            type "{name}"
            click object Online
            click object Yes
            wait-for object Password
            type "sesame"
            key Enter
            wait-for world = ready
            """);
        // The filter is typed in upper case to show that case is ignored there, while "Sesame"
        // must be refused because the password differs in case.
        guest.Drive($"""
            click object Filter
            type "{name.ToUpperInvariant()}"
            wait-for "1 / 10"
            expect object Locked
            click object Join1
            wait-for object Password
            type "Sesame"
            click object SubmitPassword
            wait-for "Wrong password"
            click object Ok
            click object Join1
            wait-for object Password
            type "sesame"
            key Enter
            wait-for world = ready
            """);
        host.Drive("wait-for players = 2\nleave");
        guest.Drive("wait-for \"The world has closed\"");
        Assert.DoesNotContain(host.LogLines.Concat(guest.LogLines).Concat(isJoinedByAddress ? Server.LogLines : []), static line => line.Contains("sesame"));
    }
}
