namespace Tamberlyn.Game;

public sealed partial class AutoRewardVideoDialog
{
    static bool isNeedShow = true;

    /// <summary>At most once per run, and not in the first.</summary>
    public static void ShowIfNeed()
    {
        if (!isNeedShow || LaunchManager.IsFirstLaunch() || !AdsManager.IsRewardVideoLoaded)
            return;
        isNeedShow = false;
        Show();
    }
}
