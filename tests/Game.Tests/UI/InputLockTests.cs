/*
 * Locks the player's input from several sides at once, through the pause menu, a dialog and direct
 * switches, and checks that movement and the cursor lock return only after the last one is
 * released. Leaving for the lobby and continuing must start without old locks.
 */
namespace Tamberlyn.Game.Tests.UI;

public class InputLockTests : RealGameTest
{
    [Fact]
    public void The_player_regains_control_only_when_every_owner_has_let_go()
    {
        EnterWorld();
        Assert.True(Local.inputEnable && Input.CursorLock);
        Drive("key Escape\nwait-for object Resume");
        DialogView.ShowDialog("Title", "Message");
        Drive("click object Ok\nwait-for no object Ok");
        // Neither the closed dialog nor this assignment may override the lock that the open pause
        // menu still holds.
        Local.inputEnable = true;
        var cell = PlayerCell;
        Drive("key W 1");
        Assert.Equal(cell, PlayerCell);
        Assert.False(Input.CursorLock);

        Drive("click object Resume\nkey W 1");
        Assert.NotEqual(cell, PlayerCell);
        Assert.True(Input.CursorLock);

        // Locks that are still held must not reach the next world.
        Local.inputEnable = false;
        KeyboardInput.SetInputEnable(false);
        Drive("key Escape\nclick object Leave\nwait-for scene LobbyScene\nwait-for object Play");
        Assert.False(Input.CursorLock);
        Drive("click object Continue\nwait-for world = ready");
        Assert.True(Local.inputEnable && KeyboardInput.IsInputEnable());
    }
}
