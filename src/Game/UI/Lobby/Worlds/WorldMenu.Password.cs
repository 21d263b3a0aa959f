namespace Tamberlyn.Game;

/// <summary>The password and the bots of a session that the player is about to host.</summary>
public sealed partial class WorldMenu
{
    PasswordDialog passwordDialog = null!;

    static void ClearPassword() => SessionManager.Password = "";

    /// <summary>Offers bots, which exist only online, and to set a password. Then hosts. Closing either dialog hosts nothing.</summary>
    /// <param name="hasBots">Whether the world had bots last time.</param>
    /// <param name="host">Receives whether it has bots now.</param>
    void ShowCreatePasswordDialogue(bool hasBots, Action<bool> host)
    {
        var dialog = YesNoDialogView.GetInstance(Transform);
        dialog.SetTitleText(static texts => texts.playOnline);
        dialog.SetDescriptionText(static texts => texts.passwordCreateBody);
        var bots = Ui.Toggle(dialog.descriptionText.Transform.Parent, "", hasBots).Named("WorldBots");
        bots.Caption().Localize(static texts => texts.bots);
        bots.Transform.SiblingIndex = dialog.descriptionText.Transform.SiblingIndex + 1;
        dialog.SetOnClickYesButton(() => passwordDialog.ShowDialog(OnPasswordEnter, static texts => texts.passwordSetBody));
        dialog.SetOnClickNoButton(() => OnPasswordEnter(""));
        dialog.Show();

        void OnPasswordEnter(string password)
        {
            SessionManager.Password = password;
            host(bots.IsOn);
        }
    }
}
