namespace Tamberlyn.Game;

/// <summary>Makes a button request an interstitial in addition to its own action, once the tutorial is complete.</summary>
public static class OnClickShowInterstitial
{
    /// <param name="source">The placement.</param>
    public static void AddTo(Button button, string interstitialID, string source) => button.OnClick.AddListener(() =>
    {
        if (!TutorialManager.Instance.IsComplete())
            return;
        CrashReporter.SendKey("button", button.SceneObject.Name);
        if (SceneUtil.IsLobbyScene() && RemoteConfigService.EnableLobbySceneInterstitial || SceneUtil.IsWorldScene() && RemoteConfigService.EnableWorldSceneInterstitial)
            AdsManager.ShowInterstitial(interstitialID, source);
    });
}
