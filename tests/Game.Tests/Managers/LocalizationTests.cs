/*
 * Checks where texts come from: the file of the current language, then English, and for
 * definitions the text stored in the object. The locale, the loaded assets and the preferences are
 * static, so Forget resets them before and after each test. One test points Assets.Root to a
 * folder with tiny translation files of its own.
 */
using System.Reflection;

namespace Tamberlyn.Game.Tests.Managers;

public class LocalizationTests : GameTest, IDisposable
{
    readonly string root = Assets.Root;

    public LocalizationTests() => Forget();

    /// <summary>
    /// The root has to be restored first, so that Forget selects English with the real assets in
    /// place.
    /// </summary>
    public void Dispose()
    {
        Assets.Root = root;
        Forget();
    }

    static void Forget()
    {
        Assets.Clear();
        PlayerPrefs.DeleteAll();
        LocalizationManager.SetCurrentLocale("en");
    }

    [Fact]
    public void Every_text_exists_in_English()
    {
        var texts = LocalizationManager.GetDefaultLocalizeData();
        var inFile = DataNode.Load(Assets.FindFile("Localization/en", ".yaml")!).Entries.Select(entry => entry.Key).ToHashSet();
        // Each public field declared in LocalizationData needs a key of the same name and a text
        // that is not empty, so a new field fails here until en.yaml has it.
        foreach (var field in typeof(LocalizationData).GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly))
        {
            Assert.Contains(field.Name, inFile);
            Assert.NotEqual("", field.GetValue(texts));
        }
    }

    [Fact]
    public void Missing_and_unreadable_translations_fall_back_to_English()
    {
        LogGuard.Expect("de.yaml:2");
        Assets.Root = Path.Combine(App.PersistentPath, "assets");
        Directory.CreateDirectory(Path.Combine(Assets.Root, "Localization"));
        File.WriteAllText(Path.Combine(Assets.Root, "Localization/en.yaml"), "play: Play\nyes: \"Yes\"\n");
        File.WriteAllText(Path.Combine(Assets.Root, "Localization/fr.yaml"), "play: Jouer\n");
        File.WriteAllText(Path.Combine(Assets.Root, "Localization/de.yaml"), "play: [Spielen\n");
        LocalizationManager.SetCurrentLocale("fr");
        // "yes" is missing in fr.yaml, so it comes from the English file, while "play" is French.
        Assert.Equal(("Jouer", "Yes"), (LocalizationManager.GetLocalizeData().play, LocalizationManager.GetLocalizeString("yes")));
        LocalizationManager.SetCurrentLocale("de");
        Assert.Equal("Play", LocalizationManager.GetLocalizeData().play);
        // A key that is in no file gives an empty text, neither null nor an exception.
        Assert.Equal("", LocalizationManager.GetLocalizeString("noSuchText"));
    }

    [Fact]
    public void An_unknown_language_falls_back_to_English()
    {
        LocalizationManager.SetCurrentLocale("xx");
        // The unknown code itself is kept; only the language and the texts derived from it fall
        // back to English.
        Assert.Equal("xx", LocalizationManager.GetCurrentLocale());
        Assert.Equal(LocalizationLanguage.English, LocalizationManager.GetCurrentLocalizationLanguage());
        Assert.Equal("Play", LocalizationManager.GetLocalizeData().play);
        Assert.Equal(["en", "en", "ar", "hi"], new[] { -1, 15, 8, 14 }.Select(LocalizationManager.GetLocaleCodeByIndex));
    }

    [Fact]
    public void Texts_of_definitions_follow_the_language()
    {
        var text = new LocalizationString { en = "Stone", sp = "Piedra" };
        LocalizationManager.SetCurrentLocale("es");
        Assert.Equal("Piedra", text.Get());
        LocalizationManager.SetCurrentLocale("ru");
        // The object has no Russian text of its own, so this one must come from elsewhere. The
        // next line, still in Russian, shows the last resort: the English text of the object.
        Assert.Equal("Камень", text.Get());
        Assert.Equal("Moon cheese", new LocalizationString { en = "Moon cheese" }.Get());
    }

    [Fact]
    public void A_label_takes_its_text_when_it_starts()
    {
        var label = Ui.Label(Ui.Canvas("canvas").Transform, "?");
        label.SceneObject.Add<LocalizationText>().key = "play";
        // The label shows "?" until the component starts, which takes a frame.
        RunFrames();
        Assert.Equal("Play", label.Value);
    }
}
