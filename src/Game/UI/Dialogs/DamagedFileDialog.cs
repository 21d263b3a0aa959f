namespace Tamberlyn.Game;

/// <summary>Tells the player that one of their files was damaged and where it is kept.</summary>
static class DamagedFileDialog
{
    public static void Show(string damagedFile)
    {
        var texts = LocalizationManager.GetLocalizeData();
        DialogView.ShowDialog(texts.attention, string.Format(texts.fileDamagedDescription, damagedFile)).Forget();
    }
}
