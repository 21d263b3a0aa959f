namespace Tamberlyn.Game;

/// <summary>Shows a dialog in the lobby that explains why the last session ended.</summary>
public static class DisconnectReasonManager
{
    /// <summary>The host sends the names with a kick, and each player reads the reason in their own language.</summary>
    public enum ReasonCode
    {
        PingDisconnect, AfkDisconnect, Banned, DamagedSave, Kicked, ServerRestart, ServerStopped, JoinedElsewhere, TooManyChanges, SlowLoading, UnreadableRecord,
    }

    /// <summary>Set together with <see cref="reasonCode"/> by the code that ends the session.</summary>
    public static bool isNeedShowDialog;
    public static ReasonCode reasonCode;

    /// <summary>The first reason holds: a banned player is also kicked.</summary>
    public static void Set(ReasonCode reason)
    {
        if (!isNeedShowDialog)
            (isNeedShowDialog, reasonCode) = (true, reason);
    }

    public static void TryShowDialog()
    {
        if (!isNeedShowDialog || CanvasUtil.GetCanvasTransform() is not { } canvas)
            return;
        isNeedShowDialog = false;
        (TextSource Title, TextSource Description) message = reasonCode switch
        {
            ReasonCode.AfkDisconnect => (static texts => texts.dialogTitleAfkDisconnect, static texts => texts.dialogDescriptionAfkDisconnect),
            ReasonCode.PingDisconnect => (static texts => texts.dialogTitlePingDisconnect, static texts => texts.dialogDescriptionPingDisconnect),
            ReasonCode.ServerRestart => (static texts => texts.dialogTitleServerShutdownDisconnect, static texts => texts.serverRestarting),
            ReasonCode.ServerStopped => (static texts => texts.dialogTitleServerShutdownDisconnect, static texts => texts.serverStopped),
            ReasonCode.Banned => (Warning, static texts => texts.youBanned),
            ReasonCode.DamagedSave => (Warning, static texts => texts.saveDamaged),
            ReasonCode.JoinedElsewhere => (Warning, static texts => texts.joinedElsewhere),
            ReasonCode.TooManyChanges => (Warning, static texts => texts.removedForChanges),
            ReasonCode.SlowLoading => (Warning, static texts => texts.removedForSlowLoading),
            ReasonCode.UnreadableRecord => (Warning, static texts => texts.playerRecordUnreadable),
            _ => (Warning, static texts => texts.youKicked),
        };
        var dialog = DialogView.GetInstance(canvas);
        dialog.SetTitleText(texts => message.Title(texts).WithLineBreaks());
        dialog.SetDescriptionText(texts => message.Description(texts).WithLineBreaks());
        dialog.Show();

        static string Warning(LocalizationData texts) => texts.warning;
    }
}
