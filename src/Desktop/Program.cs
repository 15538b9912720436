Console.WriteLine("Velk");
