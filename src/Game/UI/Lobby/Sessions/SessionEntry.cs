/*
 * Creates the widgets of a row once and refills them on each call of Show, so that a row can be
 * reused for another session. The session field links the two: Show stores the value, and the join
 * button passes on whichever session is stored at the moment of the click.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>One row of the <see cref="SessionListView"/>. Everything that it shows comes from an untrusted host.</summary>
sealed class SessionEntry
{
    readonly SceneObject root;
    readonly Image thumbnail;
    readonly Text nameLabel;
    readonly Text modeLabel;
    readonly Image lockIcon;
    readonly Text playersLabel;
    readonly Button joinButton;
    SessionInfo? session;

    public SessionEntry(Transform parent, string buttonName, Action<SessionInfo> onJoin)
    {
        root = Ui.Card(parent, nameof(SessionEntry)).SceneObject;
        var layout = root.Add<HorizontalLayout>();
        (layout.Padding, layout.Spacing, layout.ChildAlignment) = (new Padding(12, 16, 12, 12), Theme.Current.spacing, TextAnchor.MiddleLeft);
        thumbnail = Ui.Image(root.Transform, null);
        thumbnail.Rect.SetLayoutSize(144, 81);
        var labels = Ui.Column(root.Transform, spacing: 0);
        labels.ExpandWidth = true;
        labels.Rect.SetLayoutSize(width: 300).Stretch(height: 0);
        nameLabel = Ui.Heading(labels.Transform);
        (nameLabel.RichText, nameLabel.Wrap, nameLabel.Overflow) = (false, false, TextOverflow.Ellipsis);
        modeLabel = Ui.Hint(labels.Transform);
        lockIcon = Ui.Icon(root.Transform, "lock").Named("Locked");
        Ui.Icon(root.Transform, "people");
        playersLabel = Ui.Label(root.Transform);
        playersLabel.Rect.SetLayoutSize(width: 120);
        // A null session deactivates the row together with this button, which is what the
        // null-forgiving operator relies on.
        joinButton = GameUi.Button(root.Transform, buttonName, static texts => texts.join, () => onJoin(session!), ButtonKind.Primary);
        joinButton.Rect.SetLayoutSize(width: 170);
    }

    /// <summary>Null hides the row.</summary>
    public void Show(SessionInfo? value)
    {
        session = value;
        root.SetActive(value is not null);
        if (value is null)
            return;
        var biomes = Enum.GetNames<WorldBiome>();
        // The remainder keeps a large number inside the array: with 5 names, 7 would select index
        // 2. This needs a non-negative number, which GetNumber provides.
        var biome = biomes[GetNumber(value, SessionManager.WorldBiomeKey) % biomes.Length];
        thumbnail.Sprite = Assets.Load<Sprite>($"Textures/Biomes/{char.ToLowerInvariant(biome[0])}{biome[1..]}");
        // Line breaks become spaces, so that the name stays on one line.
        nameLabel.Value = value.Name.ReplaceLineEndings(" ");
        modeLabel.Localize(texts => (WorldMode)GetNumber(value, SessionManager.WorldModeKey) switch
        {
            WorldMode.Building => texts.building,
            WorldMode.Adventure => texts.adventure,
            WorldMode.Battle => texts.battle,
            _ => texts.survival,
        });
        lockIcon.SceneObject.SetActive(value.HasPassword);
        playersLabel.Value = $"{value.PlayerCount} / {value.MaxPlayers}";
        joinButton.Interactable = value.PlayerCount < value.MaxPlayers;
    }

    /// <summary>
    /// A missing key, a value that is not an int and a negative number all end up as 0, the first
    /// biome name.
    /// </summary>
    static int GetNumber(SessionInfo session, string key) => session.Properties.GetValueOrDefault(key) is int number and >= 0 ? number : 0;
}
