/*
 * Runs a host and a guest side by side and checks on each what it sees of the other. Scripts go to
 * the two in turn: one side changes something, then the other waits until the change has arrived.
 * Names are read first because the later scripts are built from them.
 */
namespace Tamberlyn.Game.Tests.Core.Player.Avatar;

public class AvatarPeerTests : MultiplayerTest
{
    [Fact]
    public void Players_see_each_others_look_name_movement_and_animation_also_after_a_late_join()
    {
        var host = Host();
        // All this happens before the guest joins, so the guest can know of it only from what it
        // is told on or after joining.
        host.Drive("teleport 100 ~ 100\nwear shirt_sailor\nwear haircolor_blond\ngive helmetIron\nkey U\nclick object BarSlot1\nclick object WornSlot1\nkey U\ngive torch\npose IsSleeping");
        var guest = Join();
        var (hostName, guestName) = (host.Read("nickname"), guest.Read("nickname"));
        guest.Drive($"""
            teleport 102 ~ 100
            wait-for name-tag-of {hostName} = "{hostName} (1)"
            expect shown {hostName} = true
            expect look-of {hostName} = "skin_fair eyes_brown hair_swept haircolor_blond shirt_sailor pants_walker"
            expect animation-of {hostName} = sleep
            expect armor-of {hostName} = helmetIron
            wait-for held-by {hostName} = torch
            expect name-tag-of me = none
            wear skin_dark
            """);
        host.Drive($"""
            pose IsSleeping off
            wait-for look-of {guestName} = "skin_dark eyes_brown hair_swept haircolor_auburn shirt_traveller pants_walker"
            wait-for name-tag-of {guestName} = "{guestName} (1)"
            console show_nick
            wait-for name-tag-of {guestName} = none
            key X
            click "Sleepwalker"
            """);
        guest.Drive($"wait-for animation-of {hostName} = sleepwalk\nsay \"Good night\"");
        host.Drive($"wait-for bubble-of {guestName} = \"Good night\"\nwait-for bubble-of {guestName} = none");

        guest.Drive("expect bubble-of me = none\nkey W 0.5\nwait-for animation-of me = Idle\nkey F\nkey Space 0.3\nwait 0.5");
        // The guest's position is read once, while this script is being built, so the guest has to
        // be at rest by then; the pause at the end of its own script gives it time.
        host.Drive($"wait-for animation-of {guestName} = hover\nwait-for position-of {guestName} = {guest.Read("position")} within 0.2");
    }
}
