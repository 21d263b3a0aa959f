namespace Tamberlyn.Game;

/// <summary>Knows whose world is played, and tells in the lobby that the connection to it was lost.</summary>
public static class NetworkCheckServer
{
    public static bool isDebug;

    /// <summary>This player opened the world.</summary>
    public static bool IsServerCreator { get; private set; }

    /// <summary>The last session ended against the player's will, and nobody has told why yet.</summary>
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
