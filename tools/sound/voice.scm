; The English voice, a little slower than by itself.
(voice_cmu_us_slt_arctic_hts)
(set! hts_engine_params (cons (car hts_engine_params) '(("-r" 0.9))))
(lex.add.entry '("houses" n (((hh aw) 1) ((z ax z) 0)))) ; not "housses"

; Says a line into a file, and prints each of its words: start, end, and 1 if it ends a phrase and means something: "the key", not "with it".
(define (say text file)
  (let ((line (utt.synth (eval (list 'Utterance 'Text text)))))
    (utt.save.wave line file 'riff)
    (mapcar
      (lambda (word)
        (format t "%f %f %d\n" (item.feat word "word_start") (item.feat word "word_end")
          (if (and (string-equal (item.feat word "pbreak") "BB") (string-equal (item.feat word "gpos") "content")
                   (not (member_string (item.name word) '("it" "them" "him" "her" "me" "you" "us" "one" "ones")))) 1 0)))
      (utt.relation.items line 'Word))
    (format t "line\n")))
