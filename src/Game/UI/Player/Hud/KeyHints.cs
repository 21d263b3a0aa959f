namespace Tamberlyn.Game;

/// <summary>Lists the keys that have no button on the HUD: for a while to first-time players, and always in the pause menu.</summary>
public sealed class KeyHints : Component
{
    const string SeenKey = "KEYS_SEEN";
    const float DisplaySeconds = 20;
    const float FadeSeconds = 1;

    /// <summary>The rows that first-time players see.</summary>
    const int BasicRowCount = 7;

    float endTime;
    CanvasGroup group = null!;

    static (TextSource Action, KeyBinding[] Keys)[] GetRows(Keys keys) =>
    [
        (static texts => texts.hintWalk, [keys.forward, keys.left, keys.back, keys.right]),
        (static texts => texts.hintJump, [keys.jump]),
        (static texts => texts.hintSprint, [keys.sprint]),
        (static texts => texts.hintHit, [keys.hit]),
        (static texts => texts.hintUse, [keys.use]),
        (static texts => texts.hintFreePointer, [keys.freePointer]),
        (static texts => texts.hintPause, [keys.freeMouse]),
        (static texts => texts.hintCrouch, [keys.crouch]),
        (static texts => texts.hintFly, [keys.fly]),
        (static texts => texts.hintDrop, [keys.drop]),
        (static texts => texts.hintPick, [keys.pick]),
        (static texts => texts.hintPassTime, [keys.passTime]),
        (static texts => texts.hintConfigure, [keys.crouch, keys.use]),
        (static texts => texts.hintWave, [keys.wave]),
        (static texts => texts.hintToggleHud, [keys.toggleHud]),
        (static texts => texts.hintPosition, [keys.showPosition]),
    ];

    public static RectTransform BuildTable(Transform parent) => BuildTable(parent, GetRows(Keys.Instance));

    static RectTransform BuildTable(Transform parent, IEnumerable<(TextSource Action, KeyBinding[] Keys)> rows)
    {
        var table = HudStyle.Plate(parent, nameof(KeyHints));
        var column = table.SceneObject.Add<VerticalLayout>();
        (column.ExpandWidth, column.Spacing, column.Padding) = (true, 6, new Padding(22, 18));
        foreach (var (action, keys) in rows)
        {
            var row = Ui.Row(table.Transform, spacing: 4).Transform;
            Ui.Label(row, size: 22).Localize(action).Rect.Stretch(height: 0);
            var caps = HudStyle.KeyCapRow(row);
            foreach (var key in keys)
                HudStyle.KeyCap(caps, _ => key.DisplayName);
        }
        return table.Rect;
    }

    public static void BuildIfUnseen(Transform parent)
    {
        if (PlayerPrefs.GetBool(SeenKey))
            return;
        // Nothing else on the HUD tells that one can fly.
        var rows = GetRows(Keys.Instance).Where(static (row, i) => i < BasicRowCount || row.Keys[0] == Keys.Instance.fly && WorldEntity.Instance is { modeData.noFly: false });
        var table = BuildTable(parent, rows).Pin(Vector2.One, new(-HudStyle.Margin, -190), new(440, 0)).FitContents();
        var hints = table.SceneObject.Add<KeyHints>();
        hints.group = table.SceneObject.Add<CanvasGroup>();
        hints.endTime = Time.UnscaledNow + DisplaySeconds;
    }

    protected override void OnFrame()
    {
        // They follow the tutorial as a reminder, and wait while a vehicle shows its own keys or another panel needs their area.
        if (TutorialManager.IsInWorldTutorialPending || LocalPlayer.Instance is { Entity.IsInVehicle: true }
            or { playerInterface: { manualProgressView.SceneObject.ActiveSelf: true } or { miniMap.SceneObject.ActiveSelf: true } })
        {
            (group.Alpha, endTime) = (0, Time.UnscaledNow + DisplaySeconds);
            return;
        }
        group.Alpha = Math.Clamp((endTime - Time.UnscaledNow) / FadeSeconds, 0, 1);
        if (Time.UnscaledNow < endTime)
            return;
        // Saved only now, so that a player who leaves early sees the hints again.
        PlayerPrefs.SetBool(SeenKey, true);
        Destroy(SceneObject);
    }
}
