using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Warns that a server has another key than before, and lets the player accept it.</summary>
static class ServerKeyDialog
{
    public static void Show(KnownServers.KeyChange change, Action onAccept)
    {
        if (CanvasUtil.GetCanvasTransform() is not { } canvas)
            return;
        var frame = DialogFrame.CreateHidden(canvas, nameof(ServerKeyDialog), static texts => texts.serverKeyTitle,
            texts => string.Format(texts.serverKeyBody, change.Address, change.PinnedId, change.NewId), "warning");
        frame.Description.RichText = false;
        // Enter and Escape refuse: the new key is only accepted with a click.
        GameUi.Button(frame.Buttons, "Cancel", static texts => texts.cancel, Close, ButtonKind.Primary).Shortcut = Key.Enter;
        frame.Close.OnClick.AddListener(Close);
        GameUi.Button(frame.Buttons, "AcceptKey", static texts => texts.serverKeyAccept, () =>
        {
            Close();
            onAccept();
        }, ButtonKind.Danger);
        frame.Root.SetActive(true);

        void Close()
        {
            frame.Root.SetActive(false);
            EngineObject.Destroy(frame.Root);
        }
    }
}
