/*
 * Opens the screens listed in ScreenPreview one by one and checks their layout, control names,
 * translations and reaction to keys. Open starts the game on a named screen and lets a few frames
 * pass, and Press feeds a full key stroke. The language and the window size outlive a single step,
 * so the tests set them explicitly and return to English before they assert. Most checks gather
 * text or problems from the whole scene, so a new screen is covered once it is in the list.
 */
using System.Collections;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Tamberlyn.Game.Tests.UI;

public partial class ScreenTests : GameTest
{
    public static TheoryData<string> Names => [.. ScreenPreview.Screens.Select(static screen => screen.Name)];

    public static TheoryData<string> Languages => [.. LocalizationManager.GetLocaleCodes()];

    [Theory, MemberData(nameof(Names))]
    public void A_screen_fits_the_window_and_names_its_controls(string name)
    {
        Open(name);
        Assert.Contains(SceneObject.FindAll<Text>(), static label => label.Value.Length > 0);
        var controls = SceneObject.FindAll<Selectable>().Select(static control => control.Name).ToArray();
        // Controls are found by name in scripts and tests, so a name used twice on a screen would
        // be ambiguous.
        Assert.Distinct(controls);
        Assert.DoesNotContain(controls, static control => control is "Button" or "Toggle" or "Slider" or "Dropdown" or "Input");
        // Dropdown options are added because they are not shown as labels while the list is
        // closed. Code names often slip in there when enum values are not translated.
        var texts = SceneObject.FindAll<Text>().Select(static label => label.Value).Concat(SceneObject.FindAll<Dropdown>().SelectMany(static dropdown => dropdown.Options));
        Assert.DoesNotContain(texts, CodeName().IsMatch);
        foreach (var (width, height) in new[] { (800, 900), (960, 1080), (1024, 768), (2560, 1080), (1280, 720) })
        {
            Screen.Resize(width, height);
            // The new size needs frames to reach the layout before it can be judged.
            RunFrames(2);
            var problems = LayoutValidator.FindProblems();
            Assert.True(problems.Count == 0, $"At {width}x{height}: {string.Join("; ", problems)}");
        }
    }

    [Theory, MemberData(nameof(Languages))]
    public void Every_screen_fits_in_a_language(string code)
    {
        // Starts on the last screen because Page Down comes before each check; the first press
        // wraps around to the first screen, and the loop stays in step with the list.
        Open(ScreenPreview.Screens.Last().Name);
        LocalizationManager.SetCurrentLocale(code);
        // Collected over all screens and sizes, so one run reports everything that does not fit in
        // this language.
        var problems = new List<string>();
        foreach (var screen in ScreenPreview.Screens)
        {
            Press(Key.PageDown);
            RunFrames(3);
            foreach (var (width, height) in new[] { (800, 900), (960, 1080), (1280, 720) })
            {
                Screen.Resize(width, height);
                RunFrames(2);
                problems.AddRange(LayoutValidator.FindProblems().Select(problem => $"{screen.Name} at {width}x{height}: {problem}"));
            }
        }
        LocalizationManager.SetCurrentLocale("en");
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }

    [Theory, MemberData(nameof(Names))]
    public void A_screen_follows_a_change_of_language(string name)
    {
        Open(name);
        var (english, translated) = (new HashSet<string>(), new LocalizationData());
        // Gathers the English texts and builds a fake language in which each text is its field
        // name after "#". A label that still shows an English text afterwards was not refreshed.
        foreach (var field in typeof(LocalizationData).GetFields().Where(static field => field.FieldType == typeof(string)))
        {
            english.Add((string)field.GetValue(LocalizationManager.GetDefaultLocalizeData())!);
            field.SetValue(translated, "#" + field.Name);
        }
        // Empty labels would otherwise count as untranslated.
        english.Remove("");
        // A language keeps its own name, and products carry their own translations.
        english.Remove(LocalizationManager.GetDefaultLocalizeData().localeName);
        // Fields that are not lists of products give null in the cast and add nothing.
        english.ExceptWith(typeof(GameDataBase).GetFields()
            .SelectMany(static field => field.GetValue(GameDataBase.Instance) as IEnumerable<BaseProductData> ?? []).Select(static product => product.title.en));
        Assets.Register("Localization/test", () => translated);
        LocalizationManager.SetCurrentLocale("test");
        // ToArray reads the labels now; a lazy query would run after the switch back and find
        // English everywhere.
        var labels = SceneObject.FindAll<Text>().Select(static label => label.Value).ToArray();
        LocalizationManager.SetCurrentLocale("en");
        Assert.DoesNotContain(labels, english.Contains);
    }

    [Fact]
    public void Escape_goes_to_the_front_screen_and_input_returns_after_the_last_one_closes()
    {
        Open("hud");
        var pause = SceneObject.FindFirst<PlayerInterface>()!.pauseMenu!;
        Press(Key.Escape);
        Assert.True(pause.IsActive);

        // The dialog's canvas is in front, although the pause menu is enabled after it.
        var answer = YesNoDialogView.ShowDialog("Sure?", "");
        pause.SetActive(false);
        // The dialog alone must keep the player's input locked while the pause menu is off.
        Assert.True(InputLock.Player.IsLocked);
        pause.SetActive(true);
        // The key is fed as pressed twice without a release. A repeat that counted as a new press
        // would close the pause menu right after the dialog.
        Input.FeedKey(Key.Escape, true);
        RunFrames();
        Input.FeedKey(Key.Escape, true); // Key repeat.
        RunFrames();
        Input.FeedKey(Key.Escape, false);
        RunFrames();
        Assert.True(answer.IsCompleted && pause.IsActive && InputLock.Player.IsLocked);

        Press(Key.Escape);
        Assert.False(pause.IsActive || InputLock.Player.IsLocked);
    }

    [Fact]
    public void A_click_plays_a_sound_and_F11_toggles_full_screen()
    {
        Open("new-world");
        // The list of playing sounds is private, so it is read by reflection and depends on the
        // field's name. It is the live list, which is why the same variable shows the sound after
        // the click.
        var sounds = (IList)typeof(AudioSource).GetField("oneShots", BindingFlags.Instance | BindingFlags.NonPublic)!.GetValue(AudioManager.Instance.audioSourceSound)!;
        Assert.Empty(sounds);
        SceneObject.FindAll<Button>().Single(static button => button.Name == "Online").Click();
        Assert.Single(sounds);

        Press(Key.F11);
        Assert.True(App.Window.IsFullScreen);
        Press(Key.F11);
        Assert.False(App.Window.IsFullScreen);
    }

    /// <summary>Names such as TraderState and carDrive.</summary>
    [GeneratedRegex("[a-z]{2}[A-Z][a-z]{2}")]
    private static partial Regex CodeName();

    static void Open(string name)
    {
        UseMainContext();
        GameStart.Begin(null, screen: name);
        RunFrames(3);
    }

    static void Press(Key key)
    {
        // Press and release each get a frame of their own, so the next call counts as a new press.
        Input.FeedKey(key, true);
        RunFrames();
        Input.FeedKey(key, false);
        RunFrames();
    }
}
