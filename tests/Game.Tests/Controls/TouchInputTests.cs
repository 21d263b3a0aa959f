/*
 * Checks how touches, or the mouse, become taps, holds, turns, zooms and joystick movement. The
 * constructor builds the touch controls on a screen, and Run advances time at a chosen frame rate
 * while it polls them, collecting names in events and rotation in turned. The last two tests don't
 * use Run: one reads the joystick directly, the other polls a separate MobileInput.
 */
namespace Tamberlyn.Game.Tests.Controls;

/// <summary>One finger on the screen, or the mouse in its place.</summary>
public class TouchInputTests : GameTest
{
    static readonly Vector2 middle = new(640, 400);

    readonly MobileInputV2 input;
    readonly List<string> events = [];
    Vector2 turned;

    public TouchInputTests()
    {
        // Stored preferences go before the settings are read, so that settings saved by an earlier
        // test can't change the results.
        PlayerPrefs.DeleteAll();
        SettingsManager.Initialize();
        new SceneObject("Camera").Add<Camera>().IsMain = true;
        input = TouchControls.Build(Ui.Canvas("Screen").Transform);
        RunFrames();
    }

    void Run(double seconds, int rate = 60)
    {
        // The number of frames is rounded: 0.02 s at 60 frames per second is 1.2, thus one frame.
        for (var i = 0; i < Math.Round(seconds * rate); i++)
        {
            RunFrames(1, 1.0 / rate);
            // The state is updated before the queries, which read it.
            input.UpdateMobileInputState();
            input.UpdateRotation((x, y) => turned += new Vector2(x, y));
            input.IsTouch(_ => events.Add("tap"));
            input.IsPress(_ => AddOnce("hold"), _ => events.Add("end"));
        }
    }

    /// <summary>
    /// A hold reports in many frames, which become one entry here. Taps and ends are added
    /// directly, so a repeated one would show.
    /// </summary>
    void AddOnce(string name)
    {
        if (events.LastOrDefault() != name)
            events.Add(name);
    }

    /// <summary>
    /// A movement of 6 pixels is still a tap and must not turn the view. One of 40 pixels is a
    /// drag, which gives no tap or hold however long it lasts.
    /// </summary>
    [Theory]
    [InlineData(0.05, 0, "tap")]
    [InlineData(0.15, 0, "tap")]
    [InlineData(0.6, 0, "hold end")]
    [InlineData(0.1, 6, "tap")]
    [InlineData(0.1, 40, "")]
    [InlineData(0.6, 40, "")]
    public void Taps_holds_and_drags_are_distinguished(double seconds, int distance, string expected)
    {
        Input.FeedTouch(5, middle, TouchPhase.Began);
        Run(0.02);
        Input.FeedTouch(5, middle + new Vector2(distance, 0), TouchPhase.Moved);
        Run(seconds);
        Input.FeedTouch(5, middle + new Vector2(distance, 0), TouchPhase.Ended);
        Run(0.1);

        Assert.Equal(expected, string.Join(" ", events));
        Assert.Equal(distance == 40, turned.X > 0);
    }

    [Fact]
    public void A_tap_that_arrives_after_a_long_frame_is_not_a_hold()
    {
        Input.FeedTouch(5, middle, TouchPhase.Began);
        // This is a single frame of half a second. Its length must not count as time that the
        // finger was down.
        Run(0.5, rate: 2);
        Input.FeedTouch(5, middle, TouchPhase.Ended);
        Run(0.1);
        Assert.Equal(["tap"], events);
    }

    /// <summary>
    /// The finger moves 60 times by 5 pixels, one step per frame, so the same 300 pixels take 2 s
    /// at 30 frames per second and about 0.4 s at 144. The turn must depend on the distance alone.
    /// </summary>
    [Fact]
    public void A_drag_rotates_equally_at_every_frame_rate()
    {
        var turns = new List<float>();
        foreach (var rate in new[] { 30, 144 })
        {
            turned = default;
            Input.FeedTouch(1, middle, TouchPhase.Began);
            Run(0.1, rate);
            for (var x = 1; x <= 60; x++)
            {
                Input.FeedTouch(1, middle + new Vector2(x * 5, 0), TouchPhase.Moved);
                Run(1.0 / rate, rate);
            }
            Input.FeedTouch(1, middle, TouchPhase.Ended);
            Run(0.1, rate);
            turns.Add(turned.X);
        }
        Assert.Equal(20, turns[0], 0.01f);
        Assert.Equal(turns[0], turns[1], 0.01f);
    }

    [Fact]
    public void The_mouse_can_drag_the_joystick()
    {
        var view = input.inputView!;
        var corners = new Vector3[4];
        ((JoystickView)view).joystickCenterTr.GetWorldCorners(corners);
        // Corners 0 and 2 lie opposite each other, so their average is the center.
        var center = new Vector2(corners[0].X + corners[2].X, corners[0].Y + corners[2].Y) / 2;
        Input.FeedMouse(center, default);
        Input.FeedButton(0, true);
        RunFrames();
        Input.FeedMouse(center + new Vector2(0, 80), default);
        RunFrames(2);
        Assert.Equal((0, 1, true), (MathF.Round(view.horizontal, 3), MathF.Round(view.vertical, 3), view.isRunning));
        Input.FeedButton(0, false);
        RunFrames(2);
        Assert.Equal((0, 0, false), (view.horizontal, view.vertical, view.isRunning));
    }

    /// <summary>The input of cameras that look at a building.</summary>
    [Fact]
    public void One_finger_rotates_and_two_fingers_zoom()
    {
        // The controls built by the constructor are removed so that they take no part in these
        // touches.
        EngineObject.DestroyNow(input.Transform.Root.SceneObject);
        var camera = new MobileInput();
        camera.Init();
        var zooms = new List<string>();
        void Frame(Vector2 a, Vector2? b, TouchPhase phase)
        {
            Input.FeedTouch(1, a, phase);
            if (b is { } second)
                Input.FeedTouch(2, second, phase);
            // The zoom is polled for eight frames after each movement, yet must be reported once
            // per movement.
            for (var frame = 0; frame < 8; frame++)
            {
                RunFrames();
                camera.UpdateMobileInputState();
                camera.UpdateRotation((x, y) => turned += new Vector2(x, y));
                camera.UpdateZoom(() => zooms.Add("in"), () => zooms.Add("out"));
            }
        }

        Frame(middle, null, TouchPhase.Began);
        Frame(middle + new Vector2(30, -10), null, TouchPhase.Moved);
        // 30 pixels turn by 3, a tenth of the distance, with the sign kept on both axes.
        Assert.Equal(new Vector2(3, -1), turned, (x, y) => Vector2.Distance(x, y) < 0.001f);
        // The second finger lands 200 pixels from where the first one now returns to. Spreading to
        // 300 then calls the second callback, "out", and closing to 100 calls the first, "in".
        Input.FeedTouch(2, middle + new Vector2(200, 0), TouchPhase.Began);
        Frame(middle, null, TouchPhase.Moved);
        Frame(middle - new Vector2(50, 0), middle + new Vector2(250, 0), TouchPhase.Moved);
        Frame(middle, middle + new Vector2(100, 0), TouchPhase.Moved);
        Assert.Equal(["out", "in"], zooms);
    }
}
