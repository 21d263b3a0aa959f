using Schedule = System.Collections.Generic.Dictionary<int, System.Collections.Generic.List<Tamberlyn.Game.TimedEvent>>;

namespace Tamberlyn.Game;

/// <summary>Keeps events that are due at a game hour or minute, and executes them on the master client, a few per frame.</summary>
public sealed partial class GameTimeEventHandler : Component
{
    /// <summary>The total <see cref="TimedEvent.weight"/> that is executed per frame.</summary>
    const int updateWeightLimit = 10;

    /// <summary>The key of saved minute events that run as soon as the world is open again.</summary>
    const int DueAtStart = -1;

    /// <summary>In a schedule of a save. Only a hostile file has more, in a few crowded hours, so the others are read first.</summary>
    const int MaxRestored = 1_000_000;

    /// <summary>
    /// Keyed by <see cref="hoursPassed"/>. The clock's own hour count drops at midnight, so it would delay an event by days. A client knows only its own player's seeds, which go on
    /// growing if it becomes the master.
    /// </summary>
    readonly Schedule scheduleHours = [];

    /// <summary>Keyed by <see cref="LightDayNight.CurrentMinute"/>.</summary>
    readonly Schedule scheduleMinutes = [];

    /// <summary>Events that are due, oldest first. They have left their schedule, so each runs only once.</summary>
    readonly Queue<TimedEvent> currentEvents = [];

    /// <summary>The same for fuses, which don't wait for a forest to grow.</summary>
    readonly Queue<TimedEvent> currentFuses = [];

    LightDayNight? clock;

    /// <summary>The hours that the clock has announced since the world was opened.</summary>
    int hoursPassed;

    public static GameTimeEventHandler? Instance { get => field.OrNull(); private set; }

    internal ExplosionChain Explosions { get; } = new();

    static int CurrentHour => LightDayNight.Instance?.HoursFromBeginig ?? 0;

    /// <summary>On a client, the event is forwarded to the master.</summary>
    /// <param name="targetHour">The current <see cref="LightDayNight.HoursFromBeginig"/> plus the hours to wait, also across midnight.</param>
    public void AddHourEvent(int targetHour, TimedEvent evnt)
    {
        var hoursAhead = targetHour - CurrentHour;
        ForgetGrowth(evnt);
        if (NetworkManager.IsClient)
        {
            ForwardHourEvent(hoursAhead, evnt);
            Add(scheduleHours, GetHourKey(hoursAhead), evnt);
        }
        else
            AddGrowth(hoursAhead, evnt);
    }

    /// <summary>Master client only. An event more than 59 minutes ahead is dropped.</summary>
    public void AddMinuteEvent(int minutessPass, TimedEvent evnt)
    {
        if (minutessPass <= 59)
            Add(scheduleMinutes, GetMinuteKey(minutessPass), evnt);
    }

    /// <summary>Whether a seed waits in this soil. A client knows only its own player's seeds.</summary>
    public bool IsGrowing(Vector3Int soil) => GetHoursToGrow(soil) is not null;

    /// <summary>The hours until the seed in this soil has grown; null if there is none. A client knows only its own player's seeds.</summary>
    public int? GetHoursToGrow(Vector3Int soil)
    {
        foreach (var (hour, events) in scheduleHours)
            if (events.Exists(planted => GetPlantedCell(planted) == soil))
                return hour - hoursPassed;
        return null;
    }

    /// <summary>Called once for each hour that passes or is skipped.</summary>
    public void QueueHourEvents(int _)
    {
        hoursPassed++;
        if (NetworkManager.IsClient)
            scheduleHours.Remove(hoursPassed);
        else
            Enqueue(scheduleHours, hoursPassed);
    }

    public void QueueMinuteEvents(int minute) => Enqueue(scheduleMinutes, minute);

    /// <summary>A deep copy for saving, keyed as in <see cref="AddHourEvent"/>.</summary>
    public KeyValuePair<int, List<TimedEvent>>[] GetSaveDataHourEvent() =>
        [.. Copy(scheduleHours).Select(pair => KeyValuePair.Create(CurrentHour + pair.Key - hoursPassed, pair.Value))];

    /// <summary>A deep copy for saving. Events that are due but have not run yet are saved for the next minute.</summary>
    public KeyValuePair<int, List<TimedEvent>>[] GetSaveDataMinuteEvent()
    {
        var copy = Copy(scheduleMinutes);
        foreach (var due in currentFuses.Concat(currentEvents))
            Add(copy, due is LostItemEvent ? DueAtStart : GetMinuteKey(1), due.Clone());
        foreach (var lost in DropEntity.GetLostItems())
            Add(copy, DueAtStart, lost);
        return [.. copy];
    }

    /// <summary>Adds saved growth, skipping what is invalid. A fuse burns for minutes; in a stranger's world file, one could wait for days until somebody has built there.</summary>
    public void SetScheduleHours(KeyValuePair<int, List<TimedEvent>>[] saved) =>
        Restore(scheduleHours, saved, key => GetHourKey(key - CurrentHour), static evnt => GetPlantedCell(evnt) is not null);

    /// <summary>Adds saved events, skipping invalid ones.</summary>
    public void SetScheduleMinutes(KeyValuePair<int, List<TimedEvent>>[] saved)
    {
        Restore(scheduleMinutes, saved, static minute => minute, static _ => true);
        Enqueue(scheduleMinutes, DueAtStart);
    }

    /// <summary>For a save after the end of the session, when the drops are gone.</summary>
    internal void KeepForSave(LostItemEvent lost) => currentEvents.Enqueue(lost);

    public void GrowAllTrees() => ExecuteHourEvents(static evnt => evnt is GrowTreeEvent);

    public void GrowAllPlants() => ExecuteHourEvents(static evnt => evnt is GrowPlantEvent);

    public void GrowAll() => ExecuteHourEvents(static evnt => evnt is GrowTreeEvent or GrowPlantEvent);

    protected override void OnCreate() => Instance = this;

    protected override void OnDestroy()
    {
        if (clock is null)
            return;
        clock.HourPass -= QueueHourEvents;
        clock.MinutePass -= QueueMinuteEvents;
    }

    protected override void OnFrame()
    {
        if (clock is null && (clock = LightDayNight.Instance) is not null)
        {
            clock.HourPass += QueueHourEvents;
            clock.MinutePass += QueueMinuteEvents;
        }
        if (!NetworkManager.IsMasterClient || !WorldEntity.IsGameReady)
            return;
        Explosions.Update();
        // At least one in each frame, whatever else explodes. It goes on before the others.
        while (currentFuses.TryDequeue(out var fuse))
        {
            DropEntity.SpawnFor(DropEntity.NaturalSource, fuse.Execute);
            if (Explosions.IsOverBudget)
                break;
        }
        for (var budget = updateWeightLimit; budget > 0 && !Explosions.IsOverBudget && currentEvents.TryDequeue(out var due); budget -= due.weight)
            BlockTickSystemMK2.Resume(() => DropEntity.SpawnFor(DropEntity.NaturalSource, due.Execute));
    }

    static int GetMinuteKey(int minutesAhead) => (minutesAhead + (LightDayNight.Instance?.CurrentMinute ?? 0)) % 60;

    static void Add(Schedule schedule, int key, TimedEvent evnt)
    {
        if (!schedule.TryGetValue(key, out var events))
            schedule[key] = events = [];
        events.Add(evnt);
    }

    static Schedule Copy(Schedule schedule) => schedule.ToDictionary(static pair => pair.Key, static pair => pair.Value.ConvertAll(static evnt => evnt.Clone()));

    static void Restore(Schedule schedule, KeyValuePair<int, List<TimedEvent>>[] saved, Func<int, int> convertKey, Predicate<TimedEvent> isExpected)
    {
        foreach (var (key, evnt) in saved.OrderBy(static pair => pair.Value?.Count).SelectMany(static pair => pair.Value ?? [], static (pair, evnt) => (pair.Key, evnt)).Take(MaxRestored))
            if (evnt?.Rebuild() is { } rebuilt && isExpected(rebuilt))
                Add(schedule, convertKey(key), rebuilt);
    }

    /// <summary>Also shows that something grows there.</summary>
    void AddGrowth(int hoursAhead, TimedEvent growth)
    {
        Add(scheduleHours, GetHourKey(hoursAhead), growth);
        if (GetPlantedCell(growth) is { } soil && soil + Vector3Int.Up is var above && BlockUtil.IsAir(WorldEntity.Instance!.Edits.GetExpectedBlock(above)))
            NetworkManager.SendUpdateBlockOthers(above, 0, (ushort)BlockDataBase.Instance.sprout.id, dropReplaced: false);
    }

    /// <summary>An event that is overdue runs with the next hour.</summary>
    int GetHourKey(int hoursAhead) => hoursPassed + Math.Max(1, hoursAhead);

    void Enqueue(Schedule schedule, int key)
    {
        if (schedule.Remove(key, out var events))
            foreach (var due in events)
                (due is BlowDynamiteEvent ? currentFuses : currentEvents).Enqueue(due);
    }

    void ExecuteHourEvents(Predicate<TimedEvent> isSelected)
    {
        foreach (var (hour, events) in scheduleHours.ToArray())
        {
            var selected = events.FindAll(isSelected);
            events.RemoveAll(isSelected);
            if (events.Count == 0)
                scheduleHours.Remove(hour);
            selected.ForEach(static evnt => evnt.Execute());
        }
    }
}
