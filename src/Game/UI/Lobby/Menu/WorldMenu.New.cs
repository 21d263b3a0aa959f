/*
 * Holds the form for a new world and turns it into the WorldOptions passed to onCreateWorld. The
 * controls themselves store the values: ShowNewWorld fills them, SetWorldName and SetWorldSeed
 * correct typed text and write it back, and CreateNewWorld reads them. ContinueWorld uses the same
 * callback for an existing save, passing its name and ReopensSave instead of the form's values.
 */
using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>The "new world" page.</summary>
public sealed partial class WorldMenu
{
    public InputField nameNewWorldInputField = null!;
    public InputField seedNewWorldInputField = null!;
    public Dropdown sizeNewWorldDropdown = null!;
    public Dropdown modeNewWorldDropdown = null!;
    public Toggle[] biomeNewWorldToggles = [];
    public Button playNewWorldButton = null!;

    Action<WorldOptions> onCreateWorld = null!;

    /// <summary>Resets the form to its defaults and a random seed.</summary>
    public void ShowNewWorld()
    {
        nameNewWorldInputField.SetSilently(SavedWorlds.GetFreeName("World 001"));
        RandomizeSeed();
        sizeNewWorldDropdown.SetSilently((int)WorldSize.Small);
        modeNewWorldDropdown.SetSilently((int)WorldMode.Building);
        biomeNewWorldToggles[0].IsOn = true;
    }

    /// <summary>
    /// The upper bound is exclusive, so the seed lies between 1 and int.MaxValue - 1.
    /// </summary>
    void RandomizeSeed() => seedNewWorldInputField.SetSilently(Random.Shared.Next(1, int.MaxValue).ToString(CultureInfo.InvariantCulture));

    void SetWorldName(string text)
    {
        var name = ValidateWorldName(text);
        // Min keeps the range inside a name shorter than the limit, where slicing would otherwise
        // throw.
        name = name.Length == 0 ? "Unknown" : name[..Math.Min(name.Length, MAX_WORLD_NAME_SIZE)];
        nameNewWorldInputField.SetSilently(name);
    }

    void SetWorldSeed(string text)
    {
        // Typing -42 gives 42, while empty text, letters or a number too large for an int give 1.
        // int.MinValue is excluded because Math.Abs throws for it. The text written back can
        // therefore be parsed by CreateNewWorld.
        var seed = int.TryParse(text, out var number) && number != int.MinValue ? Math.Abs(number) : 1;
        seedNewWorldInputField.SetSilently(seed.ToString(CultureInfo.InvariantCulture));
    }

    void ContinueWorld(string name) => onCreateWorld(WithOnlineChoice(new WorldOptions { Name = name, ReopensSave = true }));

    /// <summary>
    /// The biome is the position of the selected toggle; if none is on, the -1 from FindIndex is
    /// raised to 0, the first biome.
    /// </summary>
    void CreateNewWorld()
    {
        // The button's click arrives before the end-edit event of the focused field.
        SetWorldName(nameNewWorldInputField.Text);
        SetWorldSeed(seedNewWorldInputField.Text);
        onCreateWorld(WithOnlineChoice(new WorldOptions
        {
            Name = nameNewWorldInputField.Text,
            Seed = int.Parse(seedNewWorldInputField.Text, CultureInfo.InvariantCulture),
            Size = (WorldSize)sizeNewWorldDropdown.Value,
            Mode = (WorldMode)modeNewWorldDropdown.Value,
            Biome = (WorldBiome)Math.Max(Array.FindIndex(biomeNewWorldToggles, static toggle => toggle.IsOn), 0),
        }));
    }
}
