/*
 * Lets a player edit a script in one input field and hands the text to a callback. Build creates
 * the window hidden. Show must come before Accept, since it stores the callback that Accept calls
 * and fills the field. OnEnable and OnDisable turn keyboard input off and on again with the
 * window, so typed letters don't act as game keys.
 */
namespace Tamberlyn.Game;

/// <summary>The window in which a player writes the script of a command block.</summary>
public sealed class CommandBlockEditView : Component
{
    InputField _inputField = null!;
    Action<string> onAccept = null!;

    /// <summary>Builds the window, closed.</summary>
    public static CommandBlockEditView Build(Transform parent)
    {
        var backdrop = Ui.Backdrop(parent).Named(nameof(CommandBlockEditView));
        backdrop.Hide();
        var view = backdrop.SceneObject.Add<CommandBlockEditView>();
        var content = GameUi.Window(backdrop.Transform, static texts => texts.commandBlockTitle, 720, onClose: view.Close).Content.Transform;
        view._inputField = Ui.Input(content).Named("Script");
        view._inputField.CharacterLimit = MechanismsSystem.MaxScriptLength;
        view._inputField.OnSubmit.AddListener(_ => view.Accept());
        GameUi.Hint(content, static texts => texts.commandBlockExamples);
        var buttons = Ui.Row(content).Transform;
        GameUi.Button(buttons, "Clear", static texts => texts.clearScript, view.Clear).Rect.Stretch(height: 0);
        GameUi.Button(buttons, "Accept", static texts => texts.accept, view.Accept, ButtonKind.Primary).Rect.Stretch(height: 0);
        return view;
    }

    /// <summary>Opens the window with the block's current script. Closing it without accepting changes nothing.</summary>
    public void Show(string script, Action<string> onAccept)
    {
        this.onAccept = onAccept;
        SceneObject.SetActive(true);
        // Comes after the activation, because Fill also focuses the field.
        Fill(script);
    }

    public void Clear() => Fill("");

    public void Accept()
    {
        // Closing first turns keyboard input back on before the callback runs, so the callback may
        // open another window. The field keeps its text while hidden.
        Close();
        onAccept(_inputField.Text);
    }

    public void Close() => this.Hide();

    protected override void OnEnable() => KeyboardInput.SetInputEnable(false);

    protected override void OnDisable() => KeyboardInput.SetInputEnable(true);

    void Fill(string command)
    {
        _inputField.Text = command;
        _inputField.Activate();
    }
}
