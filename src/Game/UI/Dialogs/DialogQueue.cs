namespace Tamberlyn.Game;

/// <summary>Shows dialogs of one type one after another, on a canvas that persists across scenes.</summary>
sealed class DialogQueue(Func<Transform, string, string, Action<bool>, SceneObject> open)
{
    readonly Queue<Request> pending = new();
    Canvas? _DontDestroyCanvas;
    Request? current;

    /// <summary>Queues a dialog. The task completes when the player presses one of its buttons.</summary>
    public Task<bool> Enqueue(string title, string description)
    {
        var request = new Request(title, description, GetCanvas());
        pending.Enqueue(request);
        OpenNext();
        return request.Answer.Task;
    }

    void OpenNext()
    {
        // A dialog that was destroyed without an answer, together with its canvas, must not block the queue.
        if (current is { Dialog.IsDestroyed: false })
            return;
        current?.Answer.TrySetResult(false);
        current = null;
        while (current is null && pending.TryDequeue(out var next))
        {
            // A request from before the game was stopped must not take the place of a new one.
            if (next.Canvas.SceneObject.IsDestroyed)
            {
                next.Answer.TrySetResult(false);
                continue;
            }
            current = next;
            try
            {
                next.Dialog = open(next.Canvas, next.Title, next.Description, answer => Finish(next, answer));
            }
            catch (Exception error)
            {
                Log.Exception(error);
                CrashReporter.SendException(error);
                current = null;
                next.Answer.TrySetResult(false);
            }
        }
    }

    /// <summary>Only the first answer counts, even if more buttons are pressed before the dialog is destroyed.</summary>
    void Finish(Request request, bool answer)
    {
        if (!request.Answer.TrySetResult(answer))
            return;
        current = null;
        OpenNext();
    }

    Transform GetCanvas()
    {
        if (!_DontDestroyCanvas.Exists())
        {
            _DontDestroyCanvas = Ui.Canvas("DialogCanvas", CanvasOrder.GlobalDialogs);
            Scenes.MakePersistent(_DontDestroyCanvas.SceneObject);
        }
        return _DontDestroyCanvas.Transform;
    }

    sealed class Request(string title, string description, Transform canvas)
    {
        public readonly string Title = title;
        public readonly string Description = description;
        public readonly Transform Canvas = canvas;
        public readonly TaskCompletionSource<bool> Answer = new(TaskCreationOptions.RunContinuationsAsynchronously);
        public SceneObject? Dialog;
    }
}
