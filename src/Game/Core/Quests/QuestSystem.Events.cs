/*
 * Gameplay code reports through the Raise methods, which hand the matching event to SafeEvent. The
 * events are static and would keep their handlers beyond the world, so ResetOnWorldEnd drops them
 * when it ends, and listeners must subscribe again for the next one.
 */
namespace Tamberlyn.Game;

/// <summary>The gameplay events that quests count.</summary>
public sealed partial class QuestSystem
{
    /// <summary>The player's items may have changed.</summary>
    public static event Action? AnyResourceEvent;

    /// <summary>The argument is the product.</summary>
    public static event Action<Slot>? CraftEvent;

    public static event Action<BaseData>? PlaceEvent;
    public static event Action<BaseData>? EatEvent;
    public static event Action<BaseData>? DrinkEvent;
    public static event Action<BaseData>? FillWaterEvent;

    /// <summary>The player has drunk, and some of the drink is left.</summary>
    public static event Action<BaseData>? SipEvent;

    /// <summary>
    /// Runs once when the module is loaded, so the reset is hooked up without a call from
    /// elsewhere.
    /// </summary>
    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () =>
    {
        (AnyResourceEvent, CraftEvent) = (null, null);
        // An event added to this class must be cleared here as well, or its old handlers stay
        // subscribed.
        PlaceEvent = EatEvent = DrinkEvent = FillWaterEvent = SipEvent = null;
        currentQuestTarget = default;
    };

    public static void RaiseAnyResource() => SafeEvent.Raise(AnyResourceEvent);

    public static void RaiseCraft(Slot product) => SafeEvent.Raise(CraftEvent, product);

    public static void RaisePlace(BaseData data) => SafeEvent.Raise(PlaceEvent, data);

    public static void RaiseEat(BaseData data) => SafeEvent.Raise(EatEvent, data);

    public static void RaiseDrink(BaseData data) => SafeEvent.Raise(DrinkEvent, data);

    public static void RaiseFillWater(BaseData data) => SafeEvent.Raise(FillWaterEvent, data);

    public static void RaiseSip(BaseData data) => SafeEvent.Raise(SipEvent, data);
}
