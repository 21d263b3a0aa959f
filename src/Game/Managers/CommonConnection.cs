namespace Tamberlyn.Game;

/// <summary>Gives crash reports a backend, and tells the player when the settings can't be saved.</summary>
static class CommonConnection
{
    [ModuleInitializer]
    internal static void Install()
    {
        CrashReporter.Backend = new LocalAnalytics();
        PlayerPrefs.SaveFailed += static error =>
        {
            var texts = LocalizationManager.GetLocalizeData();
            DialogView.ShowDialog(texts.saveFailedTitle, string.Format(texts.saveFailedRetry, error)).Forget();
        };
    }
}
