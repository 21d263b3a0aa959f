using Tamberlyn.Session;

namespace Tamberlyn.Game;

public static partial class SessionLobby
{
    /// <summary>A server or a host chooses the details of a failure, so their length is limited.</summary>
    const int MaxDetailLength = 400;

    /// <summary>Does nothing outside the lobby.</summary>
    public static void ShowNetworkFailReasonInLobby(ShutdownReason reason, string details = "")
    {
        if (LobbyScene.Instance is not { } lobby)
            return;
        CrashReporter.SendLog($"network_fail {reason}");
        if (lobby.canvas.Exists())
            ShowFailureDialog(lobby.canvas.Transform, reason, details);
        else
            Log.Error($"{LocalizationManager.GetLocalizeData().dialogTitleTryAgain.WithLineBreaks()} {reason}");
    }

    internal static void ShowFailureDialog(Transform canvas, ShutdownReason reason, string details)
    {
        var dialog = DialogView.GetInstance(canvas);
        var detailLine = details.Length > 0 ? '\n' + details[..Math.Min(details.Length, MaxDetailLength)].ReplaceLineEndings(" ") : "";
        (TextSource Title, TextSource Description) message = reason switch
        {
            ShutdownReason.AuthenticationFailed => (static texts => texts.passwordIncorrectTitle, static texts => texts.passwordIncorrectBody),
            ShutdownReason.ConnectionTimeout => (static texts => texts.serverUnreachableTitle, static texts => texts.serverUnreachableBody),
            ShutdownReason.SessionFull => (static texts => texts.worldFullTitle, static texts => texts.worldFullBody),
            ShutdownReason.Incompatible => (static texts => texts.otherVersionTitle, texts => texts.otherVersionBody + detailLine),
            _ => (static texts => texts.dialogTitleTryAgain.WithLineBreaks(),
                texts => $"{texts.dialogTitleTryAgain}\nError reason:{NetworkManager.GetShutdownReasonDescription(reason)}{detailLine}"),
        };
        dialog.descriptionText.RichText = false;
        dialog.SetTitleText(message.Title);
        dialog.SetDescriptionText(message.Description);
        dialog.Show();
    }

    static void ReportStartFailure(StartResult result)
    {
        Log.Warning($"The session did not start: {result.Reason} {result.Message}");
        // The server's watchdog tries again.
        if (ServerScene.IsServerUsed)
            return;
        if (LobbyScene.Instance is not null)
        {
            LobbyScene.HideLoadingMenu();
            ShowNetworkFailReasonInLobby(result.Reason, result.Message);
            return;
        }
        // The world was named on the command line.
        LobbyScene.LobbySceneLoaded += () => ShowNetworkFailReasonInLobby(result.Reason, result.Message);
        GameManager.LoadLobbyScene();
    }
}
