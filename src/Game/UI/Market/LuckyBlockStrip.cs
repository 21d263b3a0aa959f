namespace Tamberlyn.Game;

/// <summary>The lucky box's strip of rewards, which scrolls past a center marker and stops on the drawn one.</summary>
public sealed partial class LuckyBlockStrip : Component
{
    public const float Height = 290;

    /// <summary>The distance between neighboring entries.</summary>
    public const float EntryOffset = 270;

    /// <summary>Enough to fill the window while one entry wraps around out of sight.</summary>
    const int EntryCount = 9;

    readonly List<Entry> entries = [];
    LuckyBlockManager.Reward? winner;
    Action? onStopped;

    // Entries are numbered along an endless strip. The entry in slot n is under the marker when the strip has travelled n offsets.
    int startSlot, winnerSlot;
    float _currentDistance, _targetDistance;

    public bool IsRolling => onStopped is not null;

    static LuckyBlockManager.RollData Motion => LuckyBlockManager.Instance.rollData;

    public static LuckyBlockStrip Build(Transform parent)
    {
        var background = Ui.Card(parent, "Strip");
        background.Rect.SetLayoutSize(height: Height);
        var strip = background.SceneObject.Add<LuckyBlockStrip>();
        var viewport = Ui.Rect(background.Transform).Fill(8);
        viewport.SceneObject.Add<Mask>();
        // As a scroll view that cannot be dragged, it is allowed to cut off the entries at its edges.
        var scrollView = viewport.SceneObject.Add<ScrollView>();
        (scrollView.Content, scrollView.Horizontal, scrollView.Vertical) = (Ui.Rect(viewport), false, false);
        for (var slot = -EntryCount / 2; slot <= EntryCount / 2; slot++)
            strip.entries.Add(new Entry(scrollView.Content, slot));
        foreach (var (icon, y) in new[] { ("arrowDown", 1f), ("arrowUp", 0f) })
        {
            var marker = Ui.Icon(background.Transform, Theme.Current.Sprite(icon), 72);
            marker.Color = Theme.Current.gold;
            marker.Rect.Anchor(new(0.5f, y), new(0.5f, y)).AnchoredPosition = new(0, y > 0 ? -8 : 8);
        }
        strip.MoveEntries();
        return strip;
    }

    public void StartRoll(LuckyBlockManager.Reward reward, Action stopped)
    {
        entries.ForEach(static entry => entry.Highlight.Hide());
        var slots = Math.Max((int)MathF.Round(Motion.totalDistance / EntryOffset), EntryCount);
        (winner, onStopped) = (reward, stopped);
        (startSlot, winnerSlot) = (winnerSlot, winnerSlot + slots);
        (_currentDistance, _targetDistance) = (0, slots * EntryOffset);
    }

    /// <summary>Jumps to the end of a running roll.</summary>
    public void Finish()
    {
        if (onStopped is not { } stopped)
            return;
        (onStopped, _currentDistance) = (null, _targetDistance);
        MoveEntries();
        entries.Find(entry => entry.Slot == winnerSlot)!.Highlight.Show();
        stopped();
    }

    protected override void OnFrame()
    {
        if (!IsRolling)
            return;
        _currentDistance += MathF.Abs(GetSpeed() * Time.UnscaledDelta);
        if (_currentDistance >= _targetDistance)
            Finish();
        else
            MoveEntries();
    }

    /// <summary>Speeds up over the first stretch and slows down over the last.</summary>
    float GetSpeed()
    {
        var remaining = _targetDistance - _currentDistance;
        var slowdown = _currentDistance < Motion.beginSlowingDistance ? 1 - _currentDistance / Motion.beginSlowingDistance
            : remaining < Motion.endSlowingDistance ? 1 - remaining / Motion.endSlowingDistance : 0;
        return float.Lerp(Motion.velocity, Motion.minVelocity, slowdown);
    }

    void MoveEntries()
    {
        foreach (var entry in entries)
        {
            while (GetDistanceAhead(entry.Slot) < -EntryCount * EntryOffset / 2)
                entry.SetSlot(entry.Slot + EntryCount, entry.Slot + EntryCount == winnerSlot ? winner : null);
            entry.Frame.Rect.AnchoredPosition = new(-MathF.Sign(Motion.velocity) * GetDistanceAhead(entry.Slot), 0);
        }
    }

    float GetDistanceAhead(int slot) => (slot - startSlot) * EntryOffset - _currentDistance;

    sealed class Entry
    {
        public readonly Image Frame, Highlight;
        readonly Image image;
        readonly Text caption;

        public Entry(Transform parent, int slot)
        {
            Frame = Ui.Slot(parent);
            Frame.Rect.Pin(new(0.5f), Vector2.Zero, new(EntryOffset - 16, Height - 44));
            Highlight = Ui.SlicedImage(Frame.Transform, "slotSelected");
            Highlight.Hide();
            image = Ui.Image(Frame.Transform, null);
            image.PreserveAspect = true;
            image.Rect.Fill(20, 66, 20, 20);
            caption = MenuFrame.AddCaption(Frame.Transform);
            MenuFrame.DockBottom(caption.Rect, 16, 44);
            SetSlot(slot, null);
        }

        public int Slot { get; private set; }

        /// <param name="reward">Null shows a random reward of any list.</param>
        public void SetSlot(int slot, LuckyBlockManager.Reward? reward)
        {
            Slot = slot;
            var rewards = LuckyBlockManager.Instance.GetRewards(ArrayUtil.GetRandomElement(Enum.GetValues<LuckyBlockManager.RollType>()));
            reward ??= rewards[Random.Shared.Next(rewards.Count)];
            image.Sprite = reward.Icon;
            caption.Localize(texts => reward.look.Length > 0 ? texts.skins : $"{CurrencyManager.GetName(reward.currencyReward.type, texts)} x{reward.currencyReward.amount}");
        }
    }
}
