using System.Reflection;

namespace Tamberlyn.Game;

/// <summary>One quest of the chain.</summary>
public sealed class QuestData
{
    public enum QuestType { GetResourcesAny, GetResourcesAll, Craft, Eat, Drink, Place, FillWater, Enchant }

    public enum QuestTarget
    {
        Block, Creature, Character, SimpleCraft, WorkbenchCraft, SmeltCraft, Interaction, BonfireCraft, GrinderCraft, Enchantment, Place, SpecialUseButton,
    }

    /// <summary>The control that a quest explains after its description.</summary>
    public enum ControlHint { None, Break, Attack, Craft, Station, Place, Consume }

    public const int MaxTargets = 10;

    /// <summary>The index in the chain.</summary>
    public int id;
    public string title = "";
    public string description = "";

    // Names of LocalizationData fields.
    public string localizationFieldNameTitle = "";
    public string localizationFieldNameDescription = "";

    /// <summary>What the guidance points at, in order.</summary>
    public QuestTargetData[] targets = [];
    public QuestType questType;
    public int amount = 1;

    /// <summary>The blocks and items that count.</summary>
    public BaseData[] data = [];

    /// <summary>Whoever already has <see cref="amount"/> of these, or has built with so many, need not do the quest.</summary>
    public BaseData[] doneBy = [];
    public Currency reward = new();
    public int exp;
    public ControlHint controlHint;

    /// <summary>The block or item whose icon the quest shows.</summary>
    public BaseData? iconSource;

    FieldInfo? fieldLinkTitle;
    FieldInfo? fieldLinkDescription;

    public Sprite? icon => iconSource?.GetIcon();

    /// <summary>Returns false if a name matches no field. That text then stays empty.</summary>
    public bool TryInitLocalizationFieldLink()
    {
        fieldLinkTitle = typeof(LocalizationData).GetField(localizationFieldNameTitle);
        fieldLinkDescription = typeof(LocalizationData).GetField(localizationFieldNameDescription);
        return fieldLinkTitle is not null && fieldLinkDescription is not null;
    }

    public void UpdateLocalization()
    {
        var texts = LocalizationManager.GetLocalizeData();
        title = fieldLinkTitle?.GetValue(texts) as string ?? "";
        description = fieldLinkDescription?.GetValue(texts) as string ?? "";
    }

    public string GetTitle()
    {
        UpdateLocalization();
        return title;
    }

    public string GetDescription()
    {
        UpdateLocalization();
        return description;
    }

    /// <summary>Explains a control with the player's own keys, or as a gesture with touch controls.</summary>
    public static string GetControlHint(ControlHint hint)
    {
        var (texts, keys) = (LocalizationManager.GetLocalizeData(), Keys.Instance);
        var (withKeys, key, withTouch) = hint switch
        {
            ControlHint.Break => (texts.questHintBreak, keys.hit, texts.questHintBreakTouch),
            ControlHint.Attack => (texts.questHintAttack, keys.hit, texts.questHintAttackTouch),
            ControlHint.Craft => (texts.questHintCraft, keys.craft, texts.questHintCraftTouch),
            ControlHint.Station => (texts.questHintStation, keys.use, texts.questHintStationTouch),
            ControlHint.Place => (texts.questHintPlace, keys.use, texts.questHintPlaceTouch),
            ControlHint.Consume => (texts.questHintConsume, keys.use, texts.questHintConsumeTouch),
            _ => ("", keys.use, ""),
        };
        return keys.touchControls ? withTouch : withKeys.Replace("{0}", key.DisplayName);
    }
}
