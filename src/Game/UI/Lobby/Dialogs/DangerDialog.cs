namespace Tamberlyn.Game;

/// <summary>Asks the player to confirm a change that can damage a saved world. The answer stays in <see cref="isAgreed"/> until the next <see cref="Show"/>.</summary>
public sealed class DangerDialog : BehaviourSingleton<DangerDialog>
{
    public enum DangerType { Seed, Size, Biome, Type, WorldName }

    public bool isOpened;
    public bool isAgreed;

    /// <summary>Builds the dialog, closed.</summary>
    public static DangerDialog Build(Transform parent)
    {
        var frame = DialogFrame.CreateHidden(parent, nameof(DangerDialog), static texts => texts.attention, static texts => texts.dangerWorldChange, "warning");
        var dialog = frame.Root.Add<DangerDialog>();
        frame.Close.OnClick.AddListener(dialog.OnClickCancelButton);
        GameUi.Button(frame.Buttons, "Cancel", static texts => texts.cancel, dialog.OnClickCancelButton);
        GameUi.Button(frame.Buttons, "Ok", static texts => texts.ok, dialog.OnClickOkButton, ButtonKind.Danger);
        return dialog;
    }

    /// <summary>The text is the same for every type.</summary>
    public void Show(DangerType type)
    {
        (isOpened, isAgreed) = (true, false);
        MenuFrame.Open(this);
    }

    public void OnClickOkButton() => Answer(true);

    public void OnClickCancelButton() => Answer(false);

    void Answer(bool agreed)
    {
        this.Hide();
        (isOpened, isAgreed) = (false, agreed);
    }
}
