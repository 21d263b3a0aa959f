/*
 * Adds an online switch and a password field to the world menu, then copies both into the world
 * options. AddOnlineFields has to run before WithOnlineChoice, which reads the two controls it
 * creates.
 */
namespace Tamberlyn.Game;

/// <summary>The choice whether other players can join the world that is opened.</summary>
public sealed partial class WorldMenu
{
    Toggle onlineToggle = null!;
    InputField passwordInputField = null!;

    void AddOnlineFields(Transform parent)
    {
        var row = Ui.Row(parent, spacing: 8);
        // The callback looks up the password field when it runs, so the toggle can be created
        // before the input that it shows and hides.
        onlineToggle = Ui.Toggle(row.Transform, "", onChange: isOn => passwordInputField.SceneObject.SetActive(isOn)).Named("Online");
        onlineToggle.Caption().Localize(static texts => texts.online);
        onlineToggle.Rect.SetLayoutSize(width: 160, height: Theme.Current.controlHeight).Stretch(width: 0, height: 0);
        passwordInputField = Ui.Input(row.Transform).Named("WorldPassword");
        passwordInputField.CharacterLimit = PasswordDialog.MaxPasswordLength;
        ((Text)passwordInputField.Placeholder!).Localize(static texts => texts.noPassword);
        passwordInputField.Hide();
    }

    WorldOptions WithOnlineChoice(WorldOptions options) => options with { IsOnline = onlineToggle.IsOn, Password = passwordInputField.Text };
}
