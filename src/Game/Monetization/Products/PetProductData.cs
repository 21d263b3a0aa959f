namespace Tamberlyn.Game;

/// <summary>An animal that follows its owner.</summary>
public sealed class PetProductData : BaseGameProductData
{
    public CreatureData? creature;
}
