using Tamberlyn.Session;

namespace Tamberlyn.Game;

public static partial class SessionLobby
{
    /// <summary>A server or a host chooses the details of some failures, so their length is limited.</summary>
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
        // Apart from errors, the details come from a server or a host. An honest one sends two versions; a stranger could offer an update here.
        var detailLine = details.Length > 0 && (reason is ShutdownReason.Error || !details.Any(char.IsLetter))
            ? '\n' + details[..Math.Min(details.Length, MaxDetailLength)].ReplaceLineEndings(" ") : "";
        (TextSource Title, TextSource Description) message = reason switch
        {
            ShutdownReason.AuthenticationFailed when details == Runner.TooManyGuessesMessage => (static texts => texts.dialogTitleTryAgain, static texts => texts.tooManyPasswords),
            ShutdownReason.AuthenticationFailed => (static texts => texts.passwordIncorrectTitle, static texts => texts.passwordIncorrectBody),
            ShutdownReason.ConnectionTimeout => (static texts => texts.serverUnreachableTitle, static texts => texts.serverUnreachableBody),
            ShutdownReason.SessionFull when details == Runner.AddressFullMessage => (static texts => texts.worldFullTitle, static texts => texts.tooManyFromAddress),
            ShutdownReason.SessionFull => (static texts => texts.worldFullTitle, static texts => texts.worldFullBody),
            ShutdownReason.SessionNotFound => (static texts => texts.dialogTitleTryAgain, static texts => texts.worldNotFound),
            ShutdownReason.SessionClosed => (static texts => texts.dialogTitleTryAgain, static texts => texts.worldNotOpen),
            ShutdownReason.ServerFull => (static texts => texts.dialogTitleTryAgain, static texts => texts.serverFull),
            ShutdownReason.SessionExists => (static texts => texts.dialogTitleTryAgain, static texts => texts.worldNameTaken),
            ShutdownReason.Refused when details == nameof(DisconnectReasonManager.ReasonCode.Banned) => (static texts => texts.warning, static texts => texts.youBanned),
            ShutdownReason.Incompatible => (static texts => texts.otherVersionTitle, texts => texts.otherVersionBody + detailLine),
            _ => (static texts => texts.dialogTitleTryAgain,
                texts => $"{texts.dialogTitleTryAgain}\nError reason:{NetworkManager.GetShutdownReasonDescription(reason)}{detailLine}"),
        };
        dialog.descriptionText.RichText = false;
        dialog.SetTitleText(texts => message.Title(texts).WithLineBreaks());
        dialog.SetDescriptionText(message.Description);
        dialog.Show();
    }

    /// <param name="options">What the session was started with, and the function that configured it; null if it wasn't started.</param>
    static void ReportStartFailure(StartResult result, StartOptions? options = null, Func<StartOptions, StartOptions>? configure = null)
    {
        Log.Warning($"The session did not start: {result.Reason} {result.Message}");
        // The server's watchdog tries again.
        if (ServerScene.IsServerUsed)
            return;
        if (LobbyScene.Instance is not null)
        {
            LobbyScene.HideLoadingMenu();
            ShowFailure();
            return;
        }
        // The world was named on the command line.
        LobbyScene.LobbySceneLoaded += ShowFailure;
        GameManager.LoadLobbyScene();

        void ShowFailure()
        {
            if (options?.KnownServers is { RefusedKey: { } change } knownServers)
                ServerKeyDialog.Show(change, () => AcceptKey(knownServers, change, options.Mode is StartMode.Join ? configure : null));
            else
                ShowNetworkFailReasonInLobby(result.Reason, result.Message);
        }
    }

    /// <summary>Then joins again. A host starts the world anew, because its settings may have been reset.</summary>
    static void AcceptKey(KnownServers knownServers, KnownServers.KeyChange change, Func<StartOptions, StartOptions>? join)
    {
        try
        {
            knownServers.Accept(change);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            ShowNetworkFailReasonInLobby(ShutdownReason.Error, error.Message);
            return;
        }
        if (join is null)
            return;
        LoadingMenu.Existing.OrNull()?.Show();
        Start(join).Forget();
    }
}
