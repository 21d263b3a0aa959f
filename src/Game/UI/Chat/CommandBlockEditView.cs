namespace Tamberlyn.Game;

/// <summary>The window in which a player writes the script of a command block. It is destroyed when it closes.</summary>
public sealed class CommandBlockEditView : Component
{
    InputField _inputField = null!;
    Action<string> onAccept = null!;

    public static CommandBlockEditView Show(Transform parent, string script, Action<string> onAccept)
    {
        var backdrop = Ui.Backdrop(parent).Named(nameof(CommandBlockEditView));
        var view = backdrop.SceneObject.Add<CommandBlockEditView>();
        view.onAccept = onAccept;
        ModalScreen.AddTo(backdrop.SceneObject, onBack: view.Close);
        var content = GameUi.Window(backdrop.Transform, static texts => texts.commandBlockTitle, 720, onClose: view.Close).Content.Transform;
        view._inputField = Ui.Input(content).Named("Script");
        view._inputField.CharacterLimit = MechanismsSystem.MaxScriptLength;
        view._inputField.Text = script;
        view._inputField.OnSubmit.AddListener(_ => view.Accept());
        GameUi.Hint(content, static texts => texts.commandBlockExamples);
        var buttons = Ui.Row(content).Transform;
        GameUi.Button(buttons, "Clear", static texts => texts.clearScript, view.Clear).Rect.Stretch(height: 0);
        GameUi.Button(buttons, "Accept", static texts => texts.accept, view.Accept, ButtonKind.Primary).Rect.Stretch(height: 0);
        view._inputField.Activate();
        return view;
    }

    public void Clear()
    {
        _inputField.Text = "";
        _inputField.Activate();
    }

    public void Accept()
    {
        onAccept(_inputField.Text);
        Close();
    }

    public void Close() => Destroy(SceneObject);
}
