/*
 * Opens a window for editing a command block's script and hands the result to a callback. Show
 * fills in the current script and takes control from the player; Accept passes the text on and
 * closes, while Close alone drops the changes. Both give control back, but a window removed by the
 * pause menu doesn't.
 */
namespace Tamberlyn.Game;

/// <summary>The window in which a player writes the script of a command block. Player input is disabled while it is open.</summary>
public sealed class CommandBlockEditView : Component
{
    InputField _inputField = null!;
    Action<string> onAccept = null!;

    public static CommandBlockEditView Show(Transform parent, string script, Action<string> onAccept)
    {
        var texts = LocalizationManager.GetLocalizeData();
        var backdrop = Ui.Backdrop(parent);
        backdrop.SceneObject.Name = nameof(CommandBlockEditView);
        var view = backdrop.SceneObject.Add<CommandBlockEditView>();
        view.onAccept = onAccept;
        var content = Ui.Window(backdrop.Transform, BlockDataBase.Instance.commandBlock.GetTranslatedTitle(), 720, onClose: view.Close).Content.Transform;
        view._inputField = Ui.Input(content);
        view._inputField.CharacterLimit = MechanismsSystem.MaxScriptLength;
        view._inputField.Text = script;
        // Submitting the field does the same as the button; the argument is ignored because Accept
        // reads the field itself.
        view._inputField.OnSubmit.AddListener(_ => view.Accept());
        Ui.Hint(content, texts.commandBlockExamples);
        Ui.Button(content, texts.accept, view.Accept, ButtonKind.Primary);
        view._inputField.Activate();
        SetPlayerControl(false);
        return view;
    }

    public void Accept()
    {
        // The callback runs before closing, so if it throws, the window and the typed text remain.
        onAccept(_inputField.Text);
        Close();
    }

    public void Close()
    {
        Destroy(SceneObject);
        SetPlayerControl(true);
    }

    /// <summary>The pause menu has taken over.</summary>
    protected override void OnLateFrame()
    {
        // Destroys the window without calling Close, which would lock the cursor and enable input
        // under the open pause menu.
        if (PlayerEntity.Instance?.playerInterface?.pauseMenu is { IsActive: true })
            Destroy(SceneObject);
    }

    static void SetPlayerControl(bool isEnabled)
    {
        if (PlayerEntity.Instance is not { } player)
            return;
        // The cursor is free exactly while input is off, so that the player can click in the
        // window.
        player.SetCursorLocked(isEnabled);
        player.inputEnable = isEnabled;
    }
}
