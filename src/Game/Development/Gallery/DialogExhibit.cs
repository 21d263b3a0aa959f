/*
 * Builds a row of three buttons on its own canvas, each with a shortcut key. Every press asks the
 * view class for an instance on that canvas, fills in the texts and then shows it.
 */
using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Shows the shared dialogs: F2 a message, F3 a yes/no question, F4 the wait view.</summary>
static class DialogExhibit
{
    public static void Build()
    {
        var canvas = Ui.Canvas("GalleryDialogs", CanvasOrder.WorldDialogs);
        var row = Ui.Row(canvas.Transform, spacing: 8);
        row.Rect.Pin(new(1, 0), new(-274, 8), new(600, 56));
        row.ExpandWidth = true;
        Ui.Button(row.Transform, "Message (F2)", () => ShowMessage(canvas.Transform)).Shortcut = Key.F2;
        Ui.Button(row.Transform, "Question (F3)", () => ShowQuestion(canvas.Transform)).Shortcut = Key.F3;
        // This class is static and can't run a routine itself, so the row's component runs it.
        Ui.Button(row.Transform, "Wait (F4)", () => row.StartRoutine(ShowWaiting(canvas.Transform))).Shortcut = Key.F4;
    }

    static void ShowMessage(Transform canvas)
    {
        var dialog = DialogView.GetInstance(canvas);
        dialog.SetTitleText("You found a pickaxe");
        dialog.SetDescriptionText("Take it to a cliff and look for ore. It breaks stone in a second or two.");
        dialog.SetImage(Assets.Load<Sprite>("Textures/Icons/Items/pickIron"));
        dialog.Show();
    }

    static void ShowQuestion(Transform canvas)
    {
        var dialog = YesNoDialogView.GetInstance(canvas);
        dialog.SetTitleText("Delete this world?");
        dialog.SetDescriptionText("It can't be brought back.");
        // No handler is attached to the answers here, so the question has no effect on any world.
        dialog.Show();
    }

    static IEnumerator ShowWaiting(Transform canvas)
    {
        var view = WaitView.GetInstance(canvas)!;
        view.SetTitleText("Loading...");
        view.Show();
        yield return Wait.Seconds(3);
        // The view is destroyed after three seconds and not just hidden, so each press asks for an
        // instance again.
        view.Destroy();
    }
}
