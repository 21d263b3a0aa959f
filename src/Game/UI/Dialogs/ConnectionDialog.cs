namespace Tamberlyn.Game;

/// <summary>Tells the player that something needs the internet.</summary>
public static class ConnectionDialog
{
    /// <param name="restartApp">Both buttons start the game anew.</param>
    /// <param name="action">Runs in the next frame, whatever the player does.</param>
    public static void Show(bool restartApp = false, Action? action = null)
    {
        if (CanvasUtil.GetCanvasTransform() is not { } canvas)
            return;
        var texts = LocalizationManager.GetLocalizeData();
        var dialog = DialogView.GetInstance(canvas);
        dialog.SetTitleText(texts.dialogNoConnectionTitle);
        dialog.SetDescriptionText(texts.dialogNoConnectionDescription);
        if (restartApp)
        {
            dialog.SetOnClickOkButton(static () => Scenes.Load(0));
            dialog.SetOnClickCloseButton(static () => Scenes.Load(0));
        }
        action.SafeInvoke();
        dialog.Show();
    }
}
