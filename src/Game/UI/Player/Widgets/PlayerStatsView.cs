namespace Tamberlyn.Game;

/// <summary>Health, hunger, thirst, armor, air and level, above the quickbar. Armor and air only show while they matter.</summary>
public sealed class PlayerStatsView : Component
{
    const float Width = 640;
    const float LevelUpSeconds = 3;

    IconBar health = null!, hunger = null!, thirst = null!, armor = null!, air = null!;
    Text levelText = null!;
    (int Level, bool IsNew) shownLevel = (-1, false);
    float levelUpEndTime;

    public static PlayerStatsView Build(Transform parent)
    {
        var root = Ui.Rect(parent, "Stats");
        root.Pin(new Vector2(0.5f, 0), new Vector2(0, 134), new Vector2(Width, IconBar.Height * 3));
        var view = root.SceneObject.Add<PlayerStatsView>();
        view.health = new IconBar(root, "Health", "heart", side: 0, row: 0);
        view.armor = new IconBar(root, "Armor", "armour", side: 0, row: 1);
        view.hunger = new IconBar(root, "Hunger", "food", side: 1, row: 0);
        view.thirst = new IconBar(root, "Thirst", "water", side: 1, row: 1);
        view.air = new IconBar(root, "Air", "bubble", side: 1, row: 2, hasStates: false);
        view.levelText = Ui.Label(root, alignment: TextAnchor.MiddleCenter).Named("Level");
        view.levelText.Rect.Pin(new Vector2(0.5f, 0), default, new Vector2(Width - 2 * IconBar.Width, IconBar.Height + 8));
        (view.levelText.OutlineWidth, view.levelText.OutlineColor) = (2, Theme.Current.textDark);
        return view;
    }

    public void Show(PlayerStateData state, int maxHealth, int maxAir)
    {
        health.Show(state.health, maxHealth);
        hunger.Show(state.hunger, PlayerStateData.Full);
        thirst.Show(state.thirst, PlayerStateData.Full);
        armor.Show(state.armor, PlayerStateData.Full, isVisible: state.armor > 0);
        air.Show(state.air, maxAir, isVisible: state.air < maxAir);
        var level = (Level: state.level + 1, IsNew: Time.Now < levelUpEndTime);
        if (level == shownLevel)
            return;
        shownLevel = level;
        levelText.Value = $"{level.Level}";
        levelText.Color = level.IsNew ? new Color(1, 0.85f, 0.25f) : new Color(0.65f, 1, 0.5f);
    }

    /// <summary>Highlights the level for a moment.</summary>
    public void ShowLevelUp()
    {
        levelUpEndTime = Time.Now + LevelUpSeconds;
        PublicMessageView.Instance?.SendChatMessage(LocalizationManager.GetLocalizeData().levelUp, ChatLineType.Success);
    }

    /// <summary>A value as a row of ten icons, rounded up to half an icon.</summary>
    sealed class IconBar
    {
        public const float Height = 32;
        public const float Width = IconCount * IconSize;

        const int IconCount = 10;
        const float IconSize = 28;

        readonly RectTransform root;
        readonly Image[] icons = new Image[IconCount];

        /// <summary>Empty, half and full.</summary>
        readonly Sprite?[] sprites;
        int shownHalves = -1;

        /// <param name="side">0 for left, 1 for right.</param>
        /// <param name="hasStates">The icon has "Half" and "Empty" variants. Without them, empty icons are hidden.</param>
        public IconBar(Transform parent, string name, string icon, int side, int row, bool hasStates = true)
        {
            var theme = Theme.Current;
            sprites = hasStates ? [theme.Sprite(icon + "Empty"), theme.Sprite(icon + "Half"), theme.Sprite(icon)] : [null, theme.Sprite(icon), theme.Sprite(icon)];
            root = Ui.Rect(parent, name);
            root.Pin(new Vector2(side, 0), new Vector2(0, row * Height), new Vector2(Width, Height));
            for (var i = 0; i < IconCount; i++)
            {
                icons[i] = Ui.Icon(root, sprites[2], IconSize);
                icons[i].Rect.Pin(new Vector2(0, 0.5f), new Vector2(i * IconSize, 0), new Vector2(IconSize));
            }
        }

        public void Show(int value, int max, bool isVisible = true)
        {
            root.SceneObject.SetActive(isVisible);
            var halves = (int)MathF.Ceiling(value * IconCount * 2f / Math.Max(max, 1));
            if (halves == shownHalves)
                return;
            shownHalves = halves;
            for (var i = 0; i < IconCount; i++)
                icons[i].Enabled = (icons[i].Sprite = sprites[Math.Clamp(halves - 2 * i, 0, 2)]) is not null;
        }
    }
}
