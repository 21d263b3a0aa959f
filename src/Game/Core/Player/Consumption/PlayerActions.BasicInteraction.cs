using System.Collections;
using static Tamberlyn.Game.PlayerEntity;

namespace Tamberlyn.Game;

public sealed partial class PlayerActions
{
    /// <summary>
    /// The timing and animation of eating, drinking and filling: a short wind-up, one second of progress, then the item is used.
    /// The caller enters it once per frame while the action is held.
    /// </summary>
    public abstract class BasicInteraction(LocalPlayer player, Interaction basicInteraction, HandsBool beginAnimation, HandsBool loopAnimation)
    {
        const float WindUpSeconds = 0.167f;
        const float ProgressSeconds = 1;
        const float PauseSeconds = 1;

        /// <summary>Seconds between two sounds, and between two bursts of particles.</summary>
        const float EffectInterval = 0.2f;

        /// <summary>Entered since the animation was last switched off.</summary>
        bool isEnabled;
        bool isShouldAnimate;
        bool isEatBegin;
        bool isAnimatingBegin;
        bool isAnimationDone;
        float eatBeginTime;
        float consumptionTime;
        float beginDelayTime;
        float spawnParticlesTime;
        float soundTime;
        float interAnimationDelayTime;

        public bool isAnimatingLoop { get; private set; }

        protected LocalPlayer Player => player;

        /// <summary>Ends or cancels the run. The next one can begin after a pause.</summary>
        public void ResetAnimation()
        {
            if (!isEnabled)
                return;
            (isEatBegin, isShouldAnimate, isAnimationDone) = (false, false, true);
            interAnimationDelayTime = Time.Now + PauseSeconds;
            player.Actions.HideInteractionProgress();
            player.playerInterface.StopSimulateHoldAction();
        }

        /// <summary>Advances the run by one held frame. True once the progress is complete.</summary>
        protected bool IsCanTryExecuteCallback()
        {
            isEnabled = true;
            var now = Time.Now;
            if (now < interAnimationDelayTime || player.Actions.interaction is not (Interaction.None or Interaction.Filling or Interaction.Empting) && player.Actions.interaction != basicInteraction)
                return false;
            player.Actions.interaction = basicInteraction;
            if (!isShouldAnimate)
                (isShouldAnimate, eatBeginTime) = (true, now + WindUpSeconds);
            if (!isEatBegin)
            {
                if (eatBeginTime >= now)
                    return false;
                (isEatBegin, consumptionTime) = (true, now + ProgressSeconds);
            }
            if (consumptionTime < now)
                return true;
            player.Actions.ShowInteractionProgress(1 - (consumptionTime - now) / ProgressSeconds);
            return false;
        }

        /// <summary>A callback that refuses leaves the run at its end, and is tried again in the next held frame.</summary>
        protected bool TryUse<T>(T item, Func<T, bool> endAction)
        {
            if (!IsCanTryExecuteCallback() || !endAction(item))
                return false;
            ResetAnimation();
            return true;
        }

        protected virtual void SpawnParticles() { }

        protected virtual void PlaySound() => player.Entity.Audio_Drink();

        internal IEnumerator Animate()
        {
            while (true)
            {
                yield return Wait.EndOfFrame;
                if (isAnimationDone)
                    DoneAction();
                else if (isShouldAnimate && !isAnimatingBegin)
                    AnimationBegin();
                else if (isAnimatingLoop)
                    PlayEffects();
                else if (isAnimatingBegin && beginDelayTime < Time.Now)
                    AnimationLoop();
            }
        }

        void AnimationBegin()
        {
            (isAnimatingBegin, beginDelayTime) = (true, Time.Now + WindUpSeconds);
            player.Entity.animator.SetHandsBool(beginAnimation, true);
        }

        void AnimationLoop()
        {
            (isAnimatingLoop, spawnParticlesTime) = (true, Time.Now + EffectInterval);
            player.Entity.animator.SetHandsBool(loopAnimation, true);
        }

        void PlayEffects()
        {
            if (spawnParticlesTime < Time.Now)
            {
                spawnParticlesTime = Time.Now + EffectInterval;
                SpawnParticles();
            }
            if (soundTime < Time.Now)
            {
                soundTime = Time.Now + EffectInterval;
                PlaySound();
            }
        }

        void DoneAction()
        {
            isAnimationDone = isAnimatingLoop = isShouldAnimate = isAnimatingBegin = isEnabled = false;
            player.Entity.animator.SetHandsBool(beginAnimation, false);
            player.Entity.animator.SetHandsBool(loopAnimation, false);
        }
    }
}
