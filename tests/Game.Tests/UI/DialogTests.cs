/*
 * Covers the modal dialogs and the fading of views on bare canvases, without a world. ShowDialog
 * returns a task that ends with the answer, and dialogs of one kind are shown one after another.
 * The tests press buttons directly, run frames so that a closed dialog goes away and the next one
 * appears, and read the tasks through Answer.
 */
using System.Runtime.CompilerServices;

namespace Tamberlyn.Game.Tests.UI;

public class DialogTests : GameTest
{
    static DialogView? Shown => SceneObject.FindFirst<DialogView>();

    [Fact]
    public void A_dialog_hides_empty_elements_and_closes_before_its_action_runs()
    {
        // The action throws on purpose, so the logged error has to be announced first.
        LogGuard.Expect("on purpose");
        var dialog = DialogView.GetInstance(Ui.Canvas("canvas").Transform);
        Assert.False(dialog.SceneObject.ActiveSelf);
        dialog.SetDescriptionText("Done");
        var calls = 0;
        dialog.SetOnClickOkButton(() => { calls++; throw new InvalidOperationException("on purpose"); });
        // Passing null must not remove the action that was set before: the count below is still
        // one.
        dialog.SetOnClickOkButton(null);
        dialog.Show();
        Assert.False(dialog.titleText.SceneObject.ActiveSelf || dialog.iconImage.SceneObject.ActiveSelf);
        dialog.okButton.Click();
        // The second click arrives before a frame has removed the dialog and must not run the
        // action again.
        dialog.okButton.Click();
        RunFrames();
        Assert.Equal(1, calls);
        Assert.False(dialog.Exists());
    }

    [Fact]
    public void Queued_dialogs_wait_for_each_other_and_get_their_own_answers()
    {
        var first = DialogView.ShowDialog("first", "");
        var second = DialogView.ShowDialog("second", "");
        // Another kind has a queue of its own, so this one is open at the same time as the first.
        var other = YesNoDialogView.ShowDialog("other kind", "");
        Assert.Equal("first", Shown!.titleText.Value);
        Assert.NotNull(SceneObject.FindFirst<YesNoDialogView>());
        // Two presses in one frame: the second must not answer the next question.
        var (ok, close) = (Shown.okButton, Shown.closeButton);
        ok.OnClick.Invoke();
        close.OnClick.Invoke();
        Assert.False(second.IsCompleted);
        RunFrames();
        Assert.Equal("second", Shown!.titleText.Value);
        Shown.closeButton.Click();
        SceneObject.FindFirst<YesNoDialogView>()!.yesButton.Click();
        RunFrames();
        Assert.Equal((true, false, true), (Answer(first), Answer(second), Answer(other)));
    }

    [Fact]
    public void A_dialog_that_still_waits_when_the_game_stops_does_not_appear_in_the_next_one()
    {
        _ = DialogView.ShowDialog("open", "");
        var waiting = DialogView.ShowDialog("waiting", "");
        // Destroying the root takes the open dialog away without an answer, as the end of a game
        // does. The waiting one then counts as refused.
        EngineObject.DestroyNow(Shown!.Transform.Root.SceneObject);
        _ = DialogView.ShowDialog("next", "");
        Assert.Equal("next", Shown!.titleText.Value);
        Assert.False(Answer(waiting));
    }

    [Fact]
    public void A_dialog_that_fails_to_open_answers_no_and_does_not_block_the_queue()
    {
        LogGuard.Expect("NullReferenceException");
        // Runs the static constructor before the template is replaced, so that it can't run in the
        // middle of the failing call.
        RuntimeHelpers.RunClassConstructor(typeof(YesNoDialogView).TypeHandle);
        var path = "Prefabs/UI/YesNoDialogView";
        var template = Assets.Load<Template>(path);
        Assets.Register(path, static () => default(Template));
        var lost = YesNoDialogView.ShowDialog("lost", "");
        Assets.Register(path, () => template);
        // No frame has passed: the failure has to complete the task at once.
        Assert.False(Answer(lost));
        var next = YesNoDialogView.ShowDialog("next", "");
        SceneObject.FindFirst<YesNoDialogView>()!.yesButton.Click();
        RunFrames();
        Assert.True(Answer(next));
    }

    [Fact]
    public void A_fade_reaches_its_end_value_and_then_runs_its_callback()
    {
        var screen = Ui.Image(Ui.Canvas("canvas").Transform, null);
        var done = 0;
        ViewFadeUtil.FadeShow(screen, () => done++);
        // Without a CanvasGroup there is nothing to fade, so the callback runs immediately.
        Assert.Equal(1, done);
        var group = screen.SceneObject.Add<CanvasGroup>();
        ViewFadeUtil.FadeHide(screen, () => done++);
        // Hiding starts from full opacity and size. After three frames it is under way, after
        // eight it has ended at half size, and only then has the callback raised the count to 2.
        Assert.Equal((1f, 1f), (group.Alpha, screen.Transform.LocalScale.X));
        RunFrames(3);
        Assert.InRange(group.Alpha, 0.1f, 0.9f);
        RunFrames(5);
        Assert.Equal((0f, 0.5f, 2), (group.Alpha, screen.Transform.LocalScale.X, done));
    }

    /// <summary>
    /// Checks for completion first, so that an unanswered dialog fails the test instead of blocking
    /// it in GetResult.
    /// </summary>
    static bool Answer(Task<bool> answer)
    {
        Assert.True(answer.IsCompletedSuccessfully);
        return answer.GetAwaiter().GetResult();
    }
}
