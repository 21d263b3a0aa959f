namespace Tamberlyn.Game;

/// <summary>Enforces that a session ends with the player who created it, and shows the lobby's dialogs about a session that ended.</summary>
public static class NetworkCheckServer
{
    public static bool isDebug;

    /// <summary>Whether the local player created the session.</summary>
    public static bool IsServerCreator { get; private set; }

    /// <summary>The local player joined the session and was later made its master.</summary>
    public static bool IsChangedClientToHostRole { get; private set; }

    /// <summary>The last session ended unexpectedly and the dialog has not been shown yet.</summary>
    public static bool IsWasDisconnected { get; set; }

    /// <summary>The host closed the last session and the dialog has not been shown yet.</summary>
    public static bool IsServerExited { get; set; }

    public static void SetServerCreator(bool isCreator)
    {
        IsServerCreator = isCreator;
        IsChangedClientToHostRole = false;
        Log.D(isDebug, $"{isCreator}");
    }

    public static bool IsShouldDisconnect() => NetworkManager.Instance is not null && (IsChangedClientToHostRole || !IsServerCreator && NetworkManager.Instance.Runner is { IsMaster: true });

    /// <summary>
    /// Called every frame in a world: a guest that has become master leaves. The session server normally ends the session instead of
    /// promoting a guest, unless the host asked otherwise.
    /// </summary>
    public static void TryDisconnect()
    {
        if (IsChangedClientToHostRole || !IsShouldDisconnect())
            return;
        IsChangedClientToHostRole = IsWasDisconnected = true;
        GameManager.ErrorQuitToLobby().Forget();
    }

    public static void TryShowServerShutdownDialog()
    {
        if (IsServerExited)
            ShowDialog(static texts => texts.dialogTitleServerShutdownDisconnect, static texts => texts.dialogDescriptionServerShutdownDisconnect);
    }

    public static void TryShowServerNotValidDialog()
    {
        if (IsWasDisconnected)
            ShowDialog(static texts => texts.dialogTitleServerNotValidDisconnect, static texts => texts.dialogDescriptionServerNotValidDisconnect);
    }

    static void ShowDialog(TextSource title, TextSource description)
    {
        if (CanvasUtil.GetCanvasTransform() is not { } canvas)
            return;
        IsWasDisconnected = IsServerExited = false;
        var dialog = DialogView.GetInstance(canvas);
        dialog.SetTitleText(texts => title(texts).WithLineBreaks());
        dialog.SetDescriptionText(texts => description(texts).WithLineBreaks());
        dialog.Show();
    }
}
