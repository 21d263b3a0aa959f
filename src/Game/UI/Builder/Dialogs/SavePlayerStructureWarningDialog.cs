namespace Tamberlyn.Game;

/// <summary>Offers to save the edits that are about to be dropped. Closing it calls neither action.</summary>
static class SavePlayerStructureWarningDialog
{
    public static void ShowDialog(Transform parent, Action accept, Action decline) =>
        YesNoDialogView.Show(parent, static texts => texts.builderUnsavedTitle, static texts => texts.builderUnsavedMessage, accept).SetOnClickNoButton(decline);
}
