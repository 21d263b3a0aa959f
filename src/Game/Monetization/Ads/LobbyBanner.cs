namespace Tamberlyn.Game;

/// <summary>Requests the banner ad a second after the lobby's last window or dialog has closed, and hides it while one is open.</summary>
public sealed class LobbyBanner : Component
{
    const float DelaySeconds = 1;

    float uncoveredSeconds;
    bool isRequested;

    protected override void OnLateFrame()
    {
        var isCovered = LobbySceneUiService.Instance.AnyWindowActive || InputLock.Player.IsLocked;
        uncoveredSeconds = isCovered ? 0 : uncoveredSeconds + Time.Delta;
        SetRequested(uncoveredSeconds >= DelaySeconds && TutorialManager.Instance.IsComplete());
    }

    protected override void OnDisable() => SetRequested(false);

    void SetRequested(bool value)
    {
        if (value == isRequested)
            return;
        isRequested = value;
        if (value)
            AdsManager.ShowBanner();
        else
            AdsManager.HideBanner();
    }
}
