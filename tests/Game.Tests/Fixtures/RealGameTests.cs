/*
 * Tests the harness of the real game along with the game: that drive lines move, aim and click as
 * a player would, that the camera leaves out the player's own figure, and that an exception inside
 * a component surfaces through LogGuard. Each test enters the flat world first.
 */
using Xunit.Sdk;

namespace Tamberlyn.Game.Tests;

public class RealGameTests : RealGameTest
{
    sealed class ThrowingComponent : Component
    {
        protected override void OnFrame() => throw new InvalidOperationException("thrown on purpose");
    }

    [Fact]
    public void A_player_builds_and_digs_where_the_drive_aims()
    {
        EnterWorld();
        var ground = PlayerCell.Y - 1;
        Drive($"teleport 40 {ground + 1} 200");
        // Hashes the 9 by 9 by 9 cells around the player. The glass goes to 42, 201, two and one
        // cells from 40, 200 and so inside the box: the hash must change when it is placed and
        // return when it is dug.
        var untouched = Read("world-hash ~-4 ~-4 ~-4 ~4 ~4 ~4");
        Drive($"""
            wait-for grounded = true
            expect position = 40 {ground}.5 200 within 0.05
            give glassBlue 3
            expect slot 1 = glassBlue 3
            aim ~2 ~-1 ~1 top
            click right
            expect block 42 {ground + 1} 201 = glassBlue
            expect world-hash ~-4 ~-4 ~-4 ~4 ~4 ~4 != {untouched}
            wait 0.5
            click left
            expect block 42 {ground + 1} 201 = air
            expect world-hash ~-4 ~-4 ~-4 ~4 ~4 ~4 = {untouched}
            """);
        Assert.Contains("but it is air", Assert.Throws<DriveException>(static () => Drive("expect block ~ ~ ~ = glassBlue")).Message);
    }

    [Fact]
    public void The_local_player_does_not_see_its_own_figure()
    {
        EnterWorld();
        var renderers = Player.model!.GetAllInChildren<Drawable>(includeInactive: true);
        // Assert.All passes on an empty list, so this makes sure that there is something to check.
        Assert.NotEmpty(renderers);
        // The shift binds tighter than the &, so a layer of 3 tests bit 8 of the mask.
        Assert.All(renderers, static renderer => Assert.Equal(0, Local.camera!.CullingMask & 1 << renderer.SceneObject.Layer));
    }

    [Fact]
    public void A_throwing_component_fails_the_test()
    {
        EnterWorld();
        Assert.Equal(ViewDistance, WorldConstants.RadiusDrawChunk);
        // Shows that the log is clean so far, so the error found below comes from the component.
        LogGuard.Verify();
        var component = new SceneObject().Add<ThrowingComponent>();
        RunFrames();
        // Dispose verifies the log again, so the component must not go on throwing after the check
        // below.
        component.Enabled = false;
        Assert.Contains("thrown on purpose", Assert.Throws<XunitException>(LogGuard.Verify).Message);
    }
}
