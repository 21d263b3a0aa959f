namespace Tamberlyn.Game;

public sealed partial class PlayerInterface
{
    /// <summary>Null until it is first opened.</summary>
    public CreatureConfigView? creatureConfigView;

    /// <summary>Returns false if the object is neither a creature nor a villager.</summary>
    public bool TryShowCreatureConfig(SceneObject? target)
    {
        if (CreatureEntity.TryGetCreature(target, out var creature))
            GetView().Open(creature.creature);
        else if (CharacterEntity.TryGetCharacter(target, out var character))
            GetView().Open(character.character);
        else
            return false;
        ShowView(GetView());
        return true;

        CreatureConfigView GetView() => creatureConfigView ??= AddWindow(CreatureConfigView.Build(windows), WindowKind.Exclusive);
    }
}
