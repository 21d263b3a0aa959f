/*
 * Builds a quit confirmation once and then shows or hides it instead of recreating it.
 * OnClickCloseDialog opens it, No and the close button hide it, and Yes starts the routine that
 * ends the app.
 */
using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Asks for confirmation before quitting the game.</summary>
public sealed class ExitDialog : Component
{
    /// <summary>The scenes in which the dialog can open.</summary>
    public string[] sceneNameArray = [SceneUtil.LobbyScene];

    /// <summary>The dialog's root object, inactive until it is shown.</summary>
    public SceneObject rootDialog = null!;

    public static ExitDialog Build(Transform parent)
    {
        var frame = new DialogFrame(nameof(ExitDialog));
        frame.Root.Transform.SetParent(parent, keepWorldTransform: false);
        frame.Icon.SceneObject.SetActive(false);
        frame.Title.Localize(static texts => texts.dialogExitTitle);
        frame.Description.Localize(static texts => texts.dialogExitDescription);
        // Sits on the parent rather than on the dialog root, so hiding the dialog does not
        // deactivate this component.
        var dialog = parent.SceneObject.Add<ExitDialog>();
        dialog.rootDialog = frame.Root;
        frame.Close.OnClick.AddListener(dialog.Hide);
        GameUi.Button(frame.Buttons, "No", static texts => texts.no, dialog.Hide);
        GameUi.Button(frame.Buttons, "Yes", static texts => texts.yes, dialog.QuitRoutine, ButtonKind.Danger).Shortcut = Key.Enter;
        frame.Root.SetActive(false);
        return dialog;
    }

    /// <summary>
    /// Shows the dialog if the active scene is listed in sceneNameArray; in other scenes it hides
    /// it.
    /// </summary>
    public void OnClickCloseDialog() => rootDialog.SetActive(sceneNameArray.Contains(Scene.Active.Name));

    public void QuitRoutine() => StartRoutine(Quit());

    void Hide() => rootDialog.SetActive(false);

    static IEnumerator Quit()
    {
        // Lets the current frame finish before the app quits.
        yield return Wait.EndOfFrame;
        App.Quit();
    }
}
