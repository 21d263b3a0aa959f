namespace Tamberlyn.Game;

/// <summary>The password of a session that the player is about to host.</summary>
public sealed partial class WorldMenu
{
    PasswordDialog passwordDialog = null!;

    static void ClearPassword() => SessionManager.Password = "";

    /// <summary>Offers to set a password, then hosts. Closing either dialog hosts nothing.</summary>
    void ShowCreatePasswordDialogue(Action host)
    {
        var dialog = YesNoDialogView.GetInstance(Transform);
        dialog.SetTitleText(static texts => texts.password);
        dialog.SetDescriptionText(static texts => texts.passwordCreateBody);
        dialog.SetOnClickYesButton(() => passwordDialog.ShowDialog(OnPasswordEnter, static texts => texts.passwordSetBody));
        dialog.SetOnClickNoButton(() => OnPasswordEnter(""));
        dialog.Show();

        void OnPasswordEnter(string password)
        {
            SessionManager.Password = password;
            host();
        }
    }
}
