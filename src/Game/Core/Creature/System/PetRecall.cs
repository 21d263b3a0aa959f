namespace Tamberlyn.Game;

public sealed partial class CreatureSystem
{
    /// <summary>Brings pets that were left behind, such as across water, to their owners, once there is room for them. Master only.</summary>
    sealed class PetRecall
    {
        /// <summary>In blocks. A pet that is nearer comes on its own feet.</summary>
        const float MaxDistance = 24;

        const float CheckSeconds = 1;

        float nextCheckTime;

        public void Update()
        {
            if (Time.Now < nextCheckTime)
                return;
            nextCheckTime = Time.Now + CheckSeconds;
            foreach (var owner in PlayerEntity.All)
                // A recalled pet is added to the list again.
                foreach (var pet in owner.PetList.Values.ToArray())
                    if (!owner.isNetDied && pet.Exists() && pet.creature is { isDead: false, usedAsMount: false } creature
                        && Vector3.Distance(creature.Position, owner.Transform.Position) > MaxDistance
                        && PetRoom.IsEnoughAt(owner.StandingCell, creature) && PlayerPets.FindGroundBeside(owner.StandingCell, ArrivalPlacement.FindReachableCells(owner.StandingCell).Contains) is { } cell)
                        Move(creature, cell);
        }

        internal static void Move(Creature pet, Vector3 position)
        {
            pet.Position = position;
            UpdateCreatureChunk(pet);
            AddActiveCreature(pet);
            if (pet.visibleState != Creature.VisibleState.Tamed && pet.TryRejoinOwner())
                pet.ChangeState(tamedState);
            pet.ClearPath();
            pet.creatureEntity.OrNull()?.FixY();
            pet.ServerChecker?.HardSyncPosition();
        }
    }
}
