namespace Tamberlyn.Game;

/// <summary>Tracks whether the local player is the host, and shows the lobby's dialog about a lost connection.</summary>
public static class NetworkCheckServer
{
    public static bool isDebug;

    /// <summary>Whether the local player created the session.</summary>
    public static bool IsServerCreator { get; private set; }

    /// <summary>The last session ended unexpectedly and the dialog has not been shown yet.</summary>
    public static bool IsWasDisconnected { get; set; }

    public static void SetServerCreator(bool isCreator)
    {
        IsServerCreator = isCreator;
        Log.D(isDebug, $"{isCreator}");
    }

    public static void TryShowServerNotValidDialog()
    {
        if (!IsWasDisconnected || CanvasUtil.GetCanvasTransform() is not { } canvas)
            return;
        IsWasDisconnected = false;
        var texts = LocalizationManager.GetLocalizeData();
        var dialog = DialogView.GetInstance(canvas);
        dialog.SetTitleText(texts.dialogTitleServerNotValidDisconnect.WithLineBreaks());
        dialog.SetDescriptionText(texts.dialogDescriptionServerNotValidDisconnect.WithLineBreaks());
        dialog.Show();
    }
}
