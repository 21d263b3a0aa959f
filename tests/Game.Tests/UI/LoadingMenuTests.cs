/*
 * Checks the loading screen's slider and the requests that keep it open, on a menu that each test
 * builds for itself with LoadingMenu.Build.
 */
namespace Tamberlyn.Game.Tests.UI;

public class LoadingMenuTests : GameTest
{
    [Theory]
    [InlineData(1.7f, 1)]
    [InlineData(-0.2f, 0)]
    [InlineData(0.4f, 0.4f)]
    public void The_progress_is_clamped(float fill, float shown)
    {
        var menu = LoadingMenu.Build();
        menu.ShowLoadingSlider("text", fill);
        Assert.Equal((shown, "text"), (menu.loadingProgress!.FillAmount, menu.loadingText!.Value));
    }

    [Fact]
    public void Stages_share_the_progress_bar()
    {
        var menu = LoadingMenu.Build();
        menu.StartStagedLoading(4);
        menu.SetStagedProgress("text", 0, 0);
        // Stages count from zero, so half of stage 2 out of 4 gives (2 + 0.5) / 4 = 0.625. The
        // null text leaves the earlier one in place.
        menu.SetStagedProgress(null, 2, 0.5f);
        Assert.Equal((0.625f, "text"), (menu.loadingProgress!.FillAmount, menu.loadingText!.Value));
    }

    [Fact]
    public void The_loading_screen_stays_until_the_last_wait_request_ends()
    {
        var menu = LoadingMenu.Build();
        menu.Hide();
        menu.AddWaitAction("world");
        menu.AddWaitAction("textures");
        Assert.True(menu.SceneObject.ActiveInHierarchy);
        Assert.NotNull(menu.loadingImage!.Sprite);
        // Asking to hide while two requests are open must not close the menu; the frames after the
        // first removal would reveal a menu that closes too early.
        menu.WaitToHide();
        menu.RemoveWaitAction("world");
        RunFrames(3);
        Assert.True(menu.SceneObject.ActiveInHierarchy);
        menu.RemoveWaitAction("textures");
        RunFrames();
        Assert.False(menu.SceneObject.ActiveInHierarchy);
    }
}
