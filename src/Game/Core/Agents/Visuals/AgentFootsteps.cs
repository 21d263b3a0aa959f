/*
 * Sums the movement between successive calls and plays a random clip once enough has built up.
 */
namespace Tamberlyn.Game;

/// <summary>Plays a step sound after each half block, once the previous one has ended.</summary>
public sealed class AgentFootsteps
{
    const float StepDistance = 0.5f;

    float stepTime;
    float distanceSinceStep;
    Vector3 previousPosition;

    public void Update(Vector3 position, bool isMoving, AudioClip[] clips)
    {
        // The sum comes last in the condition, so movement during a clip adds nothing.
        if (isMoving && clips.Length > 0 && Time.Now >= stepTime && (distanceSinceStep += Vector3.Distance(previousPosition, position)) > StepDistance)
        {
            var clip = clips[Random.Shared.Next(clips.Length)];
            AudioManager.Instance.PlaySoundAtPosition(clip, position);
            (stepTime, distanceSinceStep) = (Time.Now + clip.LengthSeconds, 0);
        }
        // Stored even when nothing was counted, or the skipped stretch would be added later.
        previousPosition = position;
    }
}
