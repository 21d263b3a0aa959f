/*
 * Teaches the controls in order: camera, then on touch devices a choice of input, then walking and
 * jumping, after which ShowCraftView takes over. The camera and walking steps share one timer,
 * practiceStartTime. The first use of the control starts it through StartPractice,
 * PracticeProgress turns it into a share of controlDelay, and the step ends when that share
 * reaches 1. StopListening must run between the two steps to clear the timer.
 */
namespace Tamberlyn.Game;

/// <summary>The steps that teach looking, walking and jumping.</summary>
public sealed partial class PlayerTutorialView
{
    /// <summary>Seconds that the player may practice a control after first using it.</summary>
    public float controlDelay = 5;

    /// <summary>Null until the player uses the control of the current step.</summary>
    float? practiceStartTime;

    /// <summary>
    /// With a delay of 5, a start 2 seconds ago gives 0.4, and from 5 seconds on the result stays
    /// at 1.
    /// </summary>
    float PracticeProgress => practiceStartTime is { } start ? Math.Min((Time.UnscaledNow - start) / controlDelay, 1) : 0;

    /// <summary>The keys to show: none with touch controls.</summary>
    static KeyBinding[] KeysUnlessTouch(params KeyBinding[] keys) => IsTouch ? [] : keys;

    /// <summary>
    /// Decides when the step is created, so a step that is already showing keeps its text source.
    /// </summary>
    static TextSource ChooseText(TextSource touch, TextSource keys) => IsTouch ? touch : keys;

    /// <summary>
    /// Keeps the first start time, so repeated events and calls in each frame don't restart the
    /// practice.
    /// </summary>
    void StartPractice() => practiceStartTime ??= Time.UnscaledNow;

    /// <summary>
    /// Removes both handlers whichever step is showing, since removing one that was not added does
    /// nothing. That lets ReleaseControl call it when the player skips at any point.
    /// </summary>
    void StopListening()
    {
        Player.RotationChanged -= StartPractice;
        JoystickView.DragBegin -= StartPractice;
        practiceStartTime = null;
    }

    void ShowCameraView()
    {
        AnalyticsManager.LogEvent("tutorial_show_player_camera");
        Player.RotationChanged += StartPractice;
        overlay.Show(new TutorialStep("TutorialCamera", ChooseText(static texts => texts.cameraTutorial, static texts => texts.cameraTutorialKeys)) { Progress = () => PracticeProgress }
            .When(() => PracticeProgress >= 1, CloseCameraView));
    }

    void CloseCameraView()
    {
        // Has to come before the walking step, which would otherwise find the progress still at 1
        // and end at once.
        StopListening();
        if (IsTouch)
            ShowSelectInputView();
        else
            ShowJoystickView();
    }

    void ShowSelectInputView() => overlay.Show(new TutorialStep("TutorialSelectInput", static texts => texts.tutorialSelectInput)
    {
        IsModal = true,
        Buttons =
        [
            ("SelectJoystick", static texts => texts.joystickControl, () => SelectInputAndClose(0)),
            ("SelectButtons", static texts => texts.buttonsControl, () => SelectInputAndClose(1)),
        ],
    });

    /// <summary>
    /// Stores the choice for later and also applies it to a joystick view that already exists,
    /// along with the saved size and transparency. Showing the next step replaces the dialog.
    /// </summary>
    void SelectInputAndClose(int type)
    {
        SettingsManager.ControlsType = type;
        JoystickView.Instance?.SetSettings(type, SettingsManager.ControlsSize, SettingsManager.ControlsTransparency);
        ShowJoystickView();
    }

    void ShowJoystickView()
    {
        AnalyticsManager.LogEvent("tutorial_show_player_joystick");
        var keys = Keys.Instance;
        JoystickView.Instance?.Show();
        // Practice can start in two ways: a drag raises this event, while movement keys are polled
        // in OnFrame below. Whichever comes first sets the time.
        JoystickView.DragBegin += StartPractice;
        overlay.Show(new TutorialStep("TutorialWalk", ChooseText(static texts => texts.joystickTutorial, static texts => texts.joystickTutorialKeys))
        {
            Target = static () => JoystickView.Instance,
            Keys = KeysUnlessTouch(keys.forward, keys.left, keys.back, keys.right),
            Progress = () => PracticeProgress,
            OnFrame = () =>
            {
                if (keys.Movement != default)
                    StartPractice();
            },
        }.When(() => PracticeProgress >= 1, ShowJumpButton));
    }

    void ShowJumpButton()
    {
        AnalyticsManager.LogEvent("tutorial_show_player_jump");
        StopListening();
        // Without a joystick view this is null: nothing is activated and the step has no target,
        // but the jump key still completes it.
        var actions = JoystickView.Instance?.rightControlsContainer;
        actions?.SceneObject.SetActive(true);
        overlay.Show(new TutorialStep("TutorialJump", ChooseText(static texts => texts.jumpTutorial, static texts => texts.jumpTutorialKeys))
        {
            Target = () => actions?.SceneObject.GetInChildren<ButtonPressedEvent>(),
            Keys = KeysUnlessTouch(Keys.Instance.jump),
        }
        // The input counts rather than the jump, because the player may have walked into water.
        .When(static () => Keys.Instance.jump.IsHeld || JoystickView.Instance is { isJumping: true } or { height: > 0 }, ShowCraftView));
    }
}
