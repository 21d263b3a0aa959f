/*
 * Takes a name from the player and hands it to a callback. ShowDialog stores the callback and the
 * proposed name, which appears as the field's placeholder. The Ok button, its Enter shortcut and
 * the field's submit event lead to AcceptDialog, while closing the dialog leaves the callback
 * uncalled.
 */
namespace Tamberlyn.Game;

/// <summary>Asks for the name of a structure. An empty field takes the proposed name.</summary>
public sealed class SavePlayerStructureDialog : Component
{
    const int MaxNameLength = 24;

    InputField _structureNameInputField = null!;
    Text _placeHolderText = null!;
    Action<string>? _accepted;

    public static SavePlayerStructureDialog Build(Transform parent)
    {
        var frame = DialogFrame.CreateHidden(parent, nameof(SavePlayerStructureDialog), static texts => texts.builderSaveTitle, static texts => texts.builderSaveMessage, "hammer");
        var dialog = frame.Root.Add<SavePlayerStructureDialog>();
        var input = dialog._structureNameInputField = Ui.Input(frame.Description.Transform.Parent).Named("StructureName");
        // Places the field directly below the description instead of at the end of the parent's
        // children.
        input.Transform.SiblingIndex = frame.Description.Transform.SiblingIndex + 1;
        input.CharacterLimit = MaxNameLength;
        input.OnSubmit.AddListener(_ => dialog.AcceptDialog());
        dialog._placeHolderText = (Text)input.Placeholder!;
        // The placeholder shows the proposed name, which can be one that a player typed, so markup
        // in it must stay plain text.
        dialog._placeHolderText.RichText = false;
        GameUi.Button(frame.Buttons, "Ok", static texts => texts.save, dialog.AcceptDialog, ButtonKind.Primary).Shortcut = Key.Enter;
        frame.Close.OnClick.AddListener(dialog.CloseDialog);
        return dialog;
    }

    public void ShowDialog(Action<string> accept, string defaultName)
    {
        (_accepted, _placeHolderText.Value) = (accept, defaultName);
        // Otherwise the name of the previous structure would rename this one.
        _structureNameInputField.SetSilently("");
        SceneObject.SetActive(true);
        _structureNameInputField.Activate();
    }

    public void AcceptDialog()
    {
        // Closing comes first because the callback may show an error or another question, which
        // should not compete with this dialog.
        CloseDialog();
        // Spaces at the ends are dropped, so "  Hut " gives "Hut". A field with only spaces counts
        // as empty and gives the proposed name.
        _accepted?.Invoke(_structureNameInputField.Text.Trim() is { Length: > 0 } name ? name : _placeHolderText.Value);
    }

    public void CloseDialog() => SceneObject.SetActive(false);
}
