/*
 * Checks how content is loaded by path, how text fills the public fields of an object, and how
 * volume settings apply to sounds. Loading goes through the shared Engine.Assets, which keeps
 * loaded objects, so tests register content under their own paths or replace the content folder
 * for a while. Parsing and filling are separate steps, and errors from both must name the source
 * and the line.
 */
using System.Numerics;

namespace Tamberlyn.Engine.Tests.Assets;

public class AssetTests : EngineTest
{
    /// <summary>
    /// Has one field for each kind of value the reader is tested with: number, vector, list, enum
    /// and color.
    /// </summary>
    public sealed class Record : EngineObject
    {
        public int size;
        public Vector3 position;
        public string[] names = [];
        public DayOfWeek day;
        public Color tint;
    }

    /// <summary>
    /// Must be a constant, because an attribute argument is built from it. Four copies exceed the
    /// limit of 100 levels.
    /// </summary>
    const string Deep = "[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[";

    static DataNode Parse(string text) => DataNode.Parse(new StringReader(text), "test.yaml");

    [Fact]
    public void Loading_a_path_twice_returns_one_object_and_missing_content_is_null()
    {
        Engine.Assets.Register("Test/One", () => new Record());
        var one = Engine.Assets.Load<Record>("Test/One");
        Assert.NotNull(one);
        Assert.Same(one, Engine.Assets.Load<Record>("Test/One"));
        // The name is the last part of the path.
        Assert.Equal("One", one.Name);
        Assert.Null(Engine.Assets.Load<Record>("Test/Two"));
        // Content of another type counts as missing and does not throw.
        Assert.Null(Engine.Assets.Load<Template>("Test/One"));
    }

    [Fact]
    public void Destroying_a_loaded_asset_has_no_effect()
    {
        Engine.Assets.Register("Test/Shared", () => new Record());
        var shared = Engine.Assets.Load<Record>("Test/Shared");
        EngineObject.DestroyNow(shared);
        EngineObject.Destroy(shared);
        // Gives a destruction that waits for the end of the frame the chance to happen before the
        // check.
        RunFrames();
        Assert.True(Engine.Assets.Load<Record>("Test/Shared").Exists());
    }

    [Fact]
    public void Records_are_filled_by_name_and_later_values_override_defaults()
    {
        var record = new Record();
        DataReader.Fill(record, Parse("size: 3\nposition: [1, 2.5, -3]\nnames: [a, b]\nday: Friday"));
        // The second text names just size and tint, so position, names and day must keep their
        // earlier values. The quotes are needed because YAML would otherwise read # as the start
        // of a comment.
        DataReader.Fill(record, Parse("size: 4\ntint: \"#FF000080\""));
        Assert.Equal(4, record.size);
        Assert.Equal(new Vector3(1, 2.5f, -3), record.position);
        Assert.Equal(["a", "b"], record.names);
        Assert.Equal(DayOfWeek.Friday, record.day);
        Assert.Equal(1, record.tint.R);
    }

    /// <summary>
    /// Messages are compared from their start, so the source name and line are part of the check.
    /// The line is that of the faulty value, with comment lines counted.
    /// </summary>
    [Theory]
    [InlineData("size: 3\nsice: 4", "test.yaml:2: Record has no 'sice'")]
    [InlineData("size: many", "test.yaml:1: 'many' is not a whole number")]
    [InlineData("size: 1\nposition: [1, 2]", "test.yaml:2: expected 3 numbers, found 2")]
    [InlineData("day: Someday", "test.yaml:1: 'Someday' is not a DayOfWeek")]
    [InlineData("size: 1\nposition: [1, 2\nday: Monday", "test.yaml:2: a bracket that opens here or above is not closed")]
    [InlineData("# Days\nsize: 1\nnames:\n\tone: 1", "test.yaml:3: While scanning a mapping, found invalid tab")]
    [InlineData("size: 1\n{size}: 1", "test.yaml:2: a name can't be a list or a map")]
    [InlineData("size: 1\nnames: &all [*all]", "test.yaml:2: '*all' stands inside of the node that it refers to")]
    [InlineData($"size: 1\nnames: {Deep}{Deep}{Deep}{Deep}", "test.yaml:2: lists and maps are nested more than 100 levels deep")]
    public void Errors_report_the_file_and_line(string text, string message)
    {
        // Parse is called inside the lambda because several of these texts already fail there,
        // before any field is filled.
        var error = Assert.Throws<DataException>(() => DataReader.Fill(new Record(), Parse(text)));
        Assert.StartsWith(message, error.Message);
    }

    /// <summary>
    /// Volumes are in decibels, and the gain is 10 to the power of volume / 20. A storm matches
    /// both lines and gets 10^(-20 / 20) = 0.1; the sum of both lines would give 1. A sound without
    /// a matching line keeps gain 1.
    /// </summary>
    [Theory]
    [InlineData("Weather/storm", 0.1f)]
    [InlineData("Weather/rain", 10)]
    [InlineData("bell", 1)]
    public void The_last_line_that_matches_a_sound_sets_its_volume(string sound, float gain) =>
        WithOneSound(sound, "Weather/*: 20\nWeather/storm*: -20", () => Assert.Equal(gain, Engine.Assets.Load<AudioClip>($"Sounds/{sound}")!.Gain, 0.001f));

    [Fact]
    public void A_volume_without_a_sound_is_an_error() =>
        WithOneSound("Weather/rain", "Weather/*: 20\nWether/*: 10", () => Assert.Equal("no sound matches 'Wether/*'", Assert.Throws<DataException>(ClipVolumes.CheckContent).Reason));

    /// <summary>
    /// Runs a test against a temporary content folder that holds one sound and the given volumes.
    /// The old root is saved first, since the sound is copied from it.
    /// </summary>
    static void WithOneSound(string sound, string volumes, Action test)
    {
        var (root, folder) = (Engine.Assets.Root, Directory.CreateTempSubdirectory("sounds"));
        try
        {
            Engine.Assets.Root = folder.FullName;
            // Without this, sounds and volumes loaded earlier would be used in place of those in
            // the new folder.
            Engine.Assets.Clear();
            folder.CreateSubdirectory("Sounds/Weather");
            File.WriteAllText(Path.Combine(folder.FullName, "Sounds/volumes.yaml"), volumes);
            File.Copy(Path.Combine(root, "Sounds/Interface/click.wav"), Path.Combine(folder.FullName, $"Sounds/{sound}.wav"));
            test();
        }
        finally
        {
            // Runs even when the test fails; otherwise later tests would look for content in a
            // deleted folder. Clearing also drops what was loaded from it.
            Engine.Assets.Root = root;
            Engine.Assets.Clear();
            folder.Delete(recursive: true);
        }
    }
}
