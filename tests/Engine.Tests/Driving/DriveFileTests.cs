namespace Tamberlyn.Engine.Tests.Driving;

public sealed class DriveFileTests : EngineTest
{
    // A failed drive leaves the application quitting, which would end the next test's drive early.
    public DriveFileTests() => App.Start(new EngineOptions { Headless = true, DataFolder = Path.GetTempPath() });

    [Theory]
    [InlineData("clik 3 4", "there is no 'clik'")]
    [InlineData("wait soon", "'soon' is not a number")]
    [InlineData("key W+Q3", "'Q3' is not a key")]
    [InlineData("click 10 10 up", "'up' is not a mouse button")]
    [InlineData("drag 1 2 3", "an argument is missing")]
    [InlineData("type \"hello", "a quotation mark is missing")]
    [InlineData("expect fun 3", "'fun' is neither a quoted text")]
    [InlineData("expect fun = 3", "there is no value 'fun'")]
    [InlineData("wait-for errors > many", "'many' is not a number")]
    public void A_parse_error_reports_the_file_and_line_before_the_first_step(string line, string message)
    {
        var error = Assert.Throws<DriveException>(() => DriveFile.Parse("a.drive", $"# start\n\nwait 1 # a moment\n{line}"));
        Assert.StartsWith($"a.drive:4: {message}", error.Message);
    }

    [Fact]
    public void A_key_is_held_for_the_given_duration()
    {
        var held = 0;
        Run("key W 0.5\nkey Control+V", 40, () =>
        {
            held += Input.GetKey(Key.W) ? 1 : 0;
            Assert.Equal(Input.GetKey(Key.V), Input.GetKey(Key.LeftControl));
        });
        Assert.InRange(held, 30, 32);
    }

    [Fact]
    public void A_click_finds_a_button_by_its_caption()
    {
        var clicks = 0;
        Ui.Button(Ui.Canvas("Menu").Transform, "Play", () => clicks++);
        Run("click \"Play\"\nexpect \"Play\"", 10);
        Assert.Equal(1, clicks);
        Assert.Equal(0, App.ExitCode);
    }

    [Fact]
    public void A_click_by_object_name_waits_for_the_button_under_the_named_parent()
    {
        var clicked = new List<string>();
        var menu = Ui.Row(Ui.Canvas("Menu").Transform);
        foreach (var name in (string[])["Left", "Right"])
            Ui.Button(Ui.Column(menu.Transform, name: name).Transform, "Same caption", () => clicked.Add(name)).SceneObject.Name = "Confirm";
        menu.SceneObject.SetActive(false);
        Run("expect no object Confirm\nclick object Menu/Right/Confirm", 10);
        menu.SceneObject.SetActive(true);
        RunFrames(10);
        Assert.Equal(["Right"], clicked);
    }

    [Fact]
    public void A_failed_step_ends_the_run_with_an_exit_code()
    {
        LogGuard.Expect("a.drive:1: expected scene Elsewhere");
        Run("expect scene Elsewhere\nwait 100", 3);
        Assert.True(App.IsQuitting);
        Assert.Equal(1, App.ExitCode);
    }

    static void Run(string file, int frames, Action? eachFrame = null)
    {
        Driver.Start(DriveFile.Parse("a.drive", file));
        for (var i = 0; i < frames; i++)
        {
            RunFrames();
            eachFrame?.Invoke();
        }
    }
}
