/*
 * Build creates the dialog hidden and wires its controls, and ShowDialog opens it with the stored
 * nickname and hair. Edits go through SetPlayerNick or Wear, which write the change first and then
 * refresh the view from the stored state. OK, submitting the field, Escape and interruptions all
 * end in OnClickButton, which hides the dialog and runs the callback given to ShowDialog.
 */
namespace Tamberlyn.Game;

/// <summary>Lets the player choose a nickname and a starting hair style. Changes are stored at once; confirming only closes the dialog.</summary>
public sealed class NicknameDialog : Singleton<NicknameDialog>
{
    public InputField nameInputField = null!;
    public PlayerEntityPreview playerEntityPreview = null!;
    public CharacterProductData maleHair = null!, femaleHair = null!;

    Image maleButtonImage = null!, femaleButtonImage = null!;
    Action? onCompleteAction;

    /// <summary>Builds the dialog, closed.</summary>
    public static NicknameDialog Build(Transform parent)
    {
        var backdrop = Ui.Backdrop(parent).Named(nameof(NicknameDialog));
        // Hiding comes before ModalScreen is added, since that component takes the player's input
        // lock as soon as it is enabled.
        backdrop.Hide();
        var dialog = backdrop.SceneObject.Add<NicknameDialog>();
        ModalScreen.AddTo(backdrop.SceneObject, onBack: dialog.OnClickButton);
        // The list needs at least one entry. If no style has the id "hair_long", the last one
        // stands in, which is also the first when the list has a single entry.
        var hair = GameDataBase.Instance.hairTextureList;
        (dialog.maleHair, dialog.femaleHair) = (hair[0], hair.Find(static style => style.id == "hair_long") ?? hair[^1]);

        var row = Ui.Row(GameUi.Window(backdrop.Transform, static texts => texts.nickname, 1040).Content.Transform, spacing: 24);
        dialog.playerEntityPreview = PlayerEntityPreview.Build(row.Transform, 420);
        var form = Ui.Column(row.Transform);
        form.Rect.SetLayoutSize(width: 540);
        Ui.Label(form.Transform).Localize(static texts => texts.dialogNicknameDescription);
        var nameRow = Ui.Row(form.Transform, spacing: 8);
        dialog.nameInputField = Ui.Input(nameRow.Transform, onEndEdit: dialog.SetPlayerNick).Named("Nickname");
        dialog.nameInputField.CharacterLimit = PlayerSaveUtil.MaxNickLength;
        dialog.nameInputField.SelectsAllOnClick = true;
        dialog.nameInputField.OnValueChanged.AddListener(dialog.RemoveSpaces);
        dialog.nameInputField.OnSubmit.AddListener(_ => dialog.OnClickButton());
        Ui.IconButton(nameRow.Transform, "reload", dialog.ReloadPlayerNick).Named("RandomNickname");
        var styles = Ui.Row(form.Transform);
        dialog.maleButtonImage = AddHairButton(styles.Transform, "Male", dialog.maleHair, dialog.SelectMaleGender);
        dialog.femaleButtonImage = AddHairButton(styles.Transform, "Female", dialog.femaleHair, dialog.SelectFemaleGender);
        GameUi.Button(form.Transform, "ConfirmNickname", static texts => texts.ok, dialog.OnClickButton, ButtonKind.Primary);
        return dialog;
    }

    public void ShowDialog(Action? onComplete)
    {
        onCompleteAction = onComplete;
        MenuFrame.Open(this);
        // Set silently, so that showing the stored name doesn't count as an edit.
        nameInputField.SetSilently(PlayerSaveUtil.GetPlayerNick());
        UpdateHair();
    }

    public void OnClickButton()
    {
        nameInputField.Deactivate();
        this.Hide();
        onCompleteAction?.Invoke();
    }

    /// <summary>
    /// The number runs from 0 to 9999 without padding, as in Player7 or Player4821, and the name is
    /// stored at once.
    /// </summary>
    public void ReloadPlayerNick() => SetPlayerNick($"Player{Random.Shared.Next(10000)}");

    public void SelectMaleGender() => Wear(maleHair);

    public void SelectFemaleGender() => Wear(femaleHair);

    /// <summary>Returns the button's selection frame.</summary>
    static Image AddHairButton(Transform row, string name, CharacterProductData hair, Action onClick)
    {
        var button = MenuFrame.AddCell(row, name);
        button.Rect.SetLayoutSize(height: 150).Stretch(height: 0);
        button.OnClick.AddListener(onClick);
        // Added before the icon, so the frame is drawn behind it. UpdateHair switches it on and
        // off.
        var frame = Ui.SlicedImage(button.Transform, "slotSelected");
        Ui.Icon(button.Transform, hair.icon, 124);
        return frame;
    }

    void RemoveSpaces(string text)
    {
        // Runs on each change of the text, so "Ann B" becomes "AnnB" while typing. The silent
        // update keeps the correction from calling this method again.
        if (text.Contains(' '))
            nameInputField.SetSilently(text.Replace(" ", ""));
    }

    /// <summary>An empty field returns to the stored nickname.</summary>
    void SetPlayerNick(string text)
    {
        if (!string.IsNullOrWhiteSpace(text))
            PlayerSaveUtil.SetPlayerNick(text);
        // Reads the name back instead of showing the typed text, so the field matches the stored
        // value whether or not the input was accepted.
        nameInputField.SetSilently(PlayerSaveUtil.GetPlayerNick());
    }

    void Wear(CharacterProductData hair)
    {
        // Must come before UpdateHair, which asks each style whether it is in use.
        hair.Use();
        UpdateHair();
    }

    void UpdateHair()
    {
        // The preview is reset along with the frames so that both show the same hair. If neither
        // style is in use, both frames are hidden.
        playerEntityPreview.ResetRendererModel();
        maleButtonImage.SceneObject.SetActive(maleHair.IsUsed());
        femaleButtonImage.SceneObject.SetActive(femaleHair.IsUsed());
    }
}
