/*
 * Appends the localized petProtects text to the description of a pet whose creature behaves as an
 * Enemy; without a creature, the description stays plain.
 */
namespace Tamberlyn.Game;

/// <summary>An animal that follows its owner.</summary>
public sealed class PetProductData : BaseGameProductData
{
    public CreatureData? creature;

    public override string GetDescriptionText() => creature is { behaviourType: CreatureData.BehaviourType.Enemy }
        ? $"{base.GetDescriptionText()} {LocalizationManager.GetLocalizeData().petProtects}"
        : base.GetDescriptionText();
}
