/*
 * Displays a player's state as stat areas, a segmented experience bar and a level badge. Build
 * lays them out once; after that, each call of SetValue brings them up to date from the state and
 * maxima it is given. Level and progress are first compared with the pair shown last, so the label
 * and the bar are written only when one of them changes.
 */
namespace Tamberlyn.Game;

/// <summary>Health, hunger, thirst, armor, air and experience, above the quickbar.</summary>
public sealed class PlayerStatsView : Component
{
    const int ExperienceSegments = 36;
    const float BarHeight = 15;

    public StatArea healthArea = null!, hungerArea = null!, thirstArea = null!, armorArea = null!, airArea = null!;
    public Text levelText = null!;
    public FillArea experienceArea = null!;

    StarBurst levelParticles = null!;
    (int Level, float Progress) shownExperience = (-1, 0);

    public static PlayerStatsView Build(Transform parent)
    {
        var root = Ui.Rect(parent, "Stats").Pin(new(0.5f, 0), new(0, HudStyle.Margin + QuickbarView.Height + 3), new(QuickbarView.Width - 6, BarHeight + StatArea.Height * 3));
        var view = root.SceneObject.Add<PlayerStatsView>();
        view.experienceArea = BuildExperienceBar(root);
        var rows = Ui.Rect(root, "Rows").Fill(0, BarHeight + 2, 0, 0);
        view.healthArea = new StatArea(rows, "Health", "heart", isRight: false, row: 0);
        view.armorArea = new StatArea(rows, "Armor", "armour", isRight: false, row: 1);
        view.hungerArea = new StatArea(rows, "Hunger", "food", isRight: true, row: 0);
        view.thirstArea = new StatArea(rows, "Thirst", "water", isRight: true, row: 1);
        view.airArea = new StatArea(rows, "Air", "bubble", isRight: true, row: 2, hasStates: false);
        var badge = HudStyle.Plate(rows, "LevelBadge").Rect.Pin(new(0.5f, 0), new(0, 1), new(66, 48));
        view.levelText = Ui.Label(badge, size: 28, color: new Color(0.65f, 1, 0.5f), alignment: TextAnchor.MiddleCenter).Named("Level");
        (view.levelText.Bold, view.levelText.Wrap) = (true, false);
        view.levelParticles = StarBurst.Build(badge);
        return view;
    }

    /// <summary>How far the experience has come from the start of the stored level to the next one, from 0 to 1.</summary>
    public static float GetLevelProgress(int level, int exp, int[] expToLevel)
    {
        // There is no next threshold after the last level. An empty table also ends here, so a
        // missing level database shows a full bar.
        if (level >= expToLevel.Length)
            return 1;
        // With thresholds of 10, 30 and 60, level 1 and 20 experience, the start is 10 and the
        // result (20 - 10) / (30 - 10) = 0.5. Level 0 starts from 0.
        var start = level > 0 ? expToLevel[level - 1] : 0;
        // Without the cast, integer division would give 0 until the next level is reached.
        return (float)(exp - start) / (expToLevel[level] - start);
    }

    public void SetValue(PlayerStateData state, int maxHealth, int maxAir)
    {
        healthArea.SetValue(state.health, maxHealth);
        hungerArea.SetValue(state.hunger, PlayerStateData.Full);
        thirstArea.SetValue(state.thirst, PlayerStateData.Full);
        armorArea.SetValue(state.armor, PlayerStateData.Full);
        // Armor is hidden at zero, air further down when it is full.
        armorArea.Root.SetActive(state.armor > 0);
        airArea.SetValue(state.air, maxAir);
        airArea.Root.SetActive(state.air < maxAir);
        // Modes other than survival show level 1 and a full bar. The stored level counts from 0,
        // so the badge adds one. Without a world entity the pattern doesn't match, and the stored
        // values are used.
        var (level, progress) = WorldEntity.Instance is { mode: not WorldMode.Survival }
            ? (1, 1)
            : (state.level + 1, GetLevelProgress(state.level, state.exp, LevelDatabase.Instance?.expToLevel ?? []));
        // The initial level of -1 can't equal a stored level of 0 or more plus one, so the first
        // call gets past this check.
        if ((level, progress) == shownExperience)
            return;
        shownExperience = (level, progress);
        levelText.Value = $"{level}";
        experienceArea.SetValue(progress);
    }

    public void ShowLevelParticles() => levelParticles.Play();

    static FillArea BuildExperienceBar(RectTransform parent)
    {
        var track = Ui.Image(parent, null, Theme.Current.textDark.WithAlpha(0.85f), "Experience").Rect.Pin(Vector2.Zero, default, new(parent.Width, BarHeight));
        var area = track.SceneObject.Add<FillArea>();
        area.images = new Image[ExperienceSegments];
        // Leaves 3 units free at both ends. A track 366 wide gives steps of 10, with segments 8.5
        // wide and gaps of 1.5.
        var step = (track.Width - 6) / ExperienceSegments;
        for (var i = 0; i < ExperienceSegments; i++)
        {
            area.images[i] = Ui.Image(track, null, new Color(0.5f, 0.88f, 0.33f), "Segment");
            area.images[i].Rect.Pin(Vector2.Zero, new(3 + i * step, 3), new(step - 1.5f, BarHeight - 6));
        }
        return area;
    }
}
