/*
 * Puts a creature and a villager behind one set of operations, so that the shared controls needn't
 * know which they edit. The panel creates a Settings object each time it opens; the object keeps
 * no copies, and reads and writes go straight to the wrapped agent, its entity or the world's
 * data. Creature edits change the entity or its stats, while a villager's pose, look, name and
 * item are written to its record and then published. Changes of state and position reach other
 * peers through ServerChecker, which can be null.
 */
namespace Tamberlyn.Game;

public sealed partial class CreatureConfigView
{
    /// <summary>What the shared controls edit: a creature or a villager.</summary>
    public abstract class Settings(Agent agent)
    {
        public Agent Agent => agent;

        public abstract (Vector3Int Min, Vector3Int Max) Area { get; set; }

        /// <summary>The world's flag for all creatures, or for all villagers.</summary>
        public abstract bool IsKilledForever { get; set; }

        public abstract string BehaviourName { get; }

        public abstract bool IsPosed { get; }

        public abstract IEnumerable<AnimationClip> Clips { get; }

        /// <summary>Does nothing on a guest.</summary>
        public abstract void SetStill(bool isStill);

        /// <summary>Plays a clip from its start. Null returns to the normal animation.</summary>
        public abstract void SetPose(string? clipName);

        public abstract void SetPaused(bool isPaused);

        /// <summary>Shows a changed position or facing at once, on every peer.</summary>
        public abstract void SyncTransform();
    }

    public sealed class CreatureSettings(Creature creature) : Settings(creature)
    {
        public override (Vector3Int Min, Vector3Int Max) Area
        {
            get => (creature.creatureStats.minAreaSize, creature.creatureStats.maxAreaSize);
            set => (creature.creatureStats.minAreaSize, creature.creatureStats.maxAreaSize) = value;
        }

        public override bool IsKilledForever { get => WorldData.Instance!.isDieForeverCreature; set => WorldData.Instance!.isDieForeverCreature = value; }

        public override string BehaviourName => ActionNames.Instance.GetBehaviour(creature.visibleState);

        public override bool IsPosed => Entity.IsPoseAnimator;

        public override IEnumerable<AnimationClip> Clips => Entity.GetClips();

        /// <summary>
        /// Must exist when a member uses it. The panel checks HasEntity each frame and before
        /// saving, and hides once the entity is gone.
        /// </summary>
        CreatureEntity Entity => creature.creatureEntity!;

        public override void SetStill(bool isStill)
        {
            // Returns before the state changes, so a peer without the checker doesn't drift from
            // the others.
            if (creature.ServerChecker is not { } sync)
                return;
            creature.ChangeState(isStill ? CreatureSystem.stillState : CreatureSystem.idleState);
            // Follows the state change, so that the new state is what gets sent.
            sync.HardSync();
        }

        public override void SetPose(string? clipName)
        {
            // Null matches no clip and leads to the normal animation, as does a name this creature
            // doesn't have.
            if (Clips.FirstOrDefault(clip => clip.Name == clipName) is { } pose)
                Entity.SetPoseAnimator(pose);
            else
                Entity.SetNormalAnimator();
            // Lifts an earlier pause, which could otherwise hold the newly chosen clip still.
            SetPaused(false);
        }

        public override void SetPaused(bool isPaused) => Entity.PauseAnimation(isPaused);

        public override void SyncTransform()
        {
            // The local view snaps even when there is no checker to inform the other peers.
            Entity.View.Snap();
            creature.ServerChecker?.HardSync();
        }
    }

    /// <summary>A villager's edits go into its look record, which is saved and sent to the other peers.</summary>
    public sealed class CharacterSettings(Character character) : Settings(character)
    {
        public override (Vector3Int Min, Vector3Int Max) Area
        {
            get => (character.stats.minAreaSize, character.stats.maxAreaSize);
            set => (character.stats.minAreaSize, character.stats.maxAreaSize) = value;
        }

        public override bool IsKilledForever { get => WorldData.Instance!.isDieForeverCharacter; set => WorldData.Instance!.isDieForeverCharacter = value; }

        public override string BehaviourName => ActionNames.Instance.GetBehaviour(character.visualState);

        public override bool IsPosed => Entity.IsPoseAnimator();

        public override IEnumerable<AnimationClip> Clips => Entity.GetClips();

        public CharacterSMR Model => Entity.characterSMR;

        CharacterEntity Entity => character.entity!;

        CharacterCustomizationStats Record => character.customizationStats;

        public override void SetStill(bool isStill)
        {
            if (character.ServerChecker is not { } sync)
                return;
            // A villager stands still in the trader state. The flag in the record notes the choice
            // beside the state itself, so both must change together.
            character.ChangeState(isStill ? CharacterSystem.traderState : CharacterSystem.idleState);
            sync.SyncConfigBehaviour();
            Record.isStill = isStill;
            Publish();
        }

        /// <summary>
        /// The record is written before publishing, and its pause flag is cleared because a new
        /// pose starts running. A null name is stored as well, which ends the pose.
        /// </summary>
        public override void SetPose(string? clipName)
        {
            (Record.poseName, Record.isAnimPaused) = (clipName, false);
            Entity.ShowPose(clipName, isPaused: false, 0);
            Publish();
        }

        /// <summary>
        /// Stores the clip's position together with the flag, read before the animation is paused
        /// or resumed, so the record tells where in the clip that happened.
        /// </summary>
        public override void SetPaused(bool isPaused)
        {
            (Record.isAnimPaused, Record.animationTiming) = (isPaused, Entity.animator.GetState().NormalizedTime);
            Entity.PauseAnimation(isPaused);
            Publish();
        }

        public override void SyncTransform()
        {
            Entity.View.Snap();
            character.ServerChecker?.HardSyncPosition();
        }

        public void SetLook(int[] skinIds)
        {
            Model.InitNetworkModel(skinIds);
            // Reads the indexes back from the model instead of storing the argument, so the record
            // matches what the model reports.
            Record.SetSkinIndexes(Model.GetSkinIndexes());
            Publish();
        }

        public void SetName(string name)
        {
            // The assignment passes the same text to the record and the label.
            Model.SetNickLabel(Record.nickname = name);
            Publish();
        }

        /// <summary>Null gives it back the item of its kind.</summary>
        public void SetItem(BaseData? item)
        {
            // An id of 0 stands for no chosen item. The record is set first, because ShowOwnItem
            // is given no item.
            Record.itemInHandId = item?.GetID() ?? 0;
            Entity.ShowOwnItem();
            Publish();
        }

        /// <summary>
        /// Called last in each edit, once the record is complete. Only the master client sends; on
        /// other peers it does nothing.
        /// </summary>
        void Publish()
        {
            if (NetworkManager.IsMasterClient)
                Entity.SyncCustomizationLPC();
        }
    }
}
