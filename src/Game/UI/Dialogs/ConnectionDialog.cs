namespace Tamberlyn.Game;

/// <summary>The "no internet connection" dialog.</summary>
public static class ConnectionDialog
{
    /// <param name="restartApp">Whether both buttons restart the game.</param>
    /// <param name="action">Runs in the next frame, without waiting for the dialog to close.</param>
    public static void Show(bool restartApp = false, Action? action = null)
    {
        if (CanvasUtil.GetCanvasTransform() is not { } canvas)
            return;
        var dialog = DialogView.GetInstance(canvas);
        dialog.SetTitleText(static texts => texts.dialogNoConnectionTitle);
        dialog.SetDescriptionText(static texts => texts.dialogNoConnectionDescription);
        if (restartApp)
        {
            dialog.SetOnClickOkButton(static () => Scenes.Load(0));
            dialog.SetOnClickCloseButton(static () => Scenes.Load(0));
        }
        action.SafeInvoke();
        dialog.Show();
    }
}
