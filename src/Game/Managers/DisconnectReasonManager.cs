namespace Tamberlyn.Game;

/// <summary>Shows a dialog in the lobby that explains why the last session ended.</summary>
public static class DisconnectReasonManager
{
    public enum ReasonCode { PingDisconnect, AfkDisconnect, Banned, DamagedSave, Kicked }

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
        var texts = LocalizationManager.GetLocalizeData();
        var (title, description) = reasonCode switch
        {
            ReasonCode.AfkDisconnect => (texts.dialogTitleAfkDisconnect, texts.dialogDescriptionAfkDisconnect),
            ReasonCode.PingDisconnect => (texts.dialogTitlePingDisconnect, texts.dialogDescriptionPingDisconnect),
            ReasonCode.Banned => (texts.warning.WithLineBreaks(), texts.youBanned),
            ReasonCode.Kicked => (texts.warning.WithLineBreaks(), texts.youKicked),
            ReasonCode.DamagedSave => (texts.warning.WithLineBreaks(), texts.saveDamaged),
            _ => ("", ""),
        };
        var dialog = DialogView.GetInstance(canvas);
        dialog.SetTitleText(title);
        dialog.SetDescriptionText(description.WithLineBreaks());
        dialog.Show();
    }
}
